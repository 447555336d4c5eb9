// What src/title/maths reads.
#include "title/title_data.h"

// Rotations

// The arctangent table has 4096 steps from 0 to 1.
TITLE_DATA(0x20F1BC, f32, 1 / 4096.0f);
TITLE_DATA(0x20F1C0, f32, -4096.0f);
TITLE_DATA(0x20F1C4, f32, 4096.0f);
