// What src/title/navigation reads.
#include "title/title_data.h"

TITLE_DATA(0x203D5C, char[], ".grd");    // grid file extension
TITLE_DATA(0x20676C, char[], "volume");  // marked volume property
