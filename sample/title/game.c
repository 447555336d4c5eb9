// What src/title/game reads.
#include "title/title_data.h"

TITLE_DATA(0x20DEC8, char[], "main view");            // view camera name
TITLE_DATA(0x20DED8, char[], "archives\\start.arc");  // set up archive path
