// What src/title/maths reads.
#include "title/title_data.h"

// Rotations
TITLE_DATA(0x2072DC, f32, 0.99f);      // cosine of how far a turned direction may miss its target
TITLE_DATA(0x20F1E0, f32, 0.000001f);  // cosine below which a matrix counts as looking straight up or down

// The arctangent table has 4096 steps from 0 to 1.
TITLE_DATA(0x20F1BC, f32, 1 / 4096.0f);
TITLE_DATA(0x20F1C0, f32, -4096.0f);
TITLE_DATA(0x20F1C4, f32, 4096.0f);
