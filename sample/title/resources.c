// What src/title/resources reads: archives.
#include "title/title_data.h"

TITLE_DATA(0x20FEA0, char[4], "ARC1");
