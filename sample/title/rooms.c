// What src/title/rooms reads.
#include "title/title_data.h"

TITLE_DATA(0x209B98, f32, 0.75);                                     // door swing shape
TITLE_DATA(0x209CE8, f64, 0.2);                                      // door closing sound amount
