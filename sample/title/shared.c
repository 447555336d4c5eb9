// Numbers that many modules of the title read.
#include "title/title_data.h"

TITLE_DATA(0x1FA9FC, f32, 2.0f);
TITLE_DATA(0x1FAA0C, f32, 1.0f);
TITLE_DATA(0x1FABAC, f32, 0.5f);
TITLE_DATA(0x1FABB0, f32, 0.0f);
TITLE_DATA(0x1FACC4, f32, -1.0f);
TITLE_DATA(0x1FACDC, f32, 1.57079633f);  // pi / 2
TITLE_DATA(0x2043A8, f32, 3.14159265f);
TITLE_DATA(0x206778, f32, -1.57079633f);
