// What src/title/files reads.
#include "title/title_data.h"

TITLE_DATA(0x20FEA0, char[4], {'A', 'R', 'C', '1'});  // how an archive begins

// File paths: the folder, then the name
TITLE_DATA(0x20EB8C, char[], "%s%s");      // in an archive
TITLE_DATA(0x20F1AC, char[], "D:%s%s");    // on the disc, when the folder begins with a backslash
TITLE_DATA(0x20F1B4, char[], "D:\\%s%s");  // on the disc, when it does not
