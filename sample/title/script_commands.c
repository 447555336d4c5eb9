// What src/title/script/commands reads.
#include "title/title_data.h"

TITLE_DATA(0x4C848, u32[4], {0x4C824, 0x4C82C, 0x4C834, 0x4C83C});  // count start cases

