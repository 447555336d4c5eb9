// What src/title/system reads.
#include "title/title_data.h"

TITLE_DATA(0x20C430, f64, 6.283185307179586);  // full turn f64
TITLE_DATA(0x21B7B8, u32, 60);                 // ticks per second
TITLE_DATA(0x21B7BC, f32, 0.016666668);        // frame duration
