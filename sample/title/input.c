// What src/title/input reads.
#include "title/title_data.h"

TITLE_DATA(0x31CF80, f32, 0.3);      // double press time
