// What src/title/core reads: maths, file paths, models.
#include "title/title_data.h"

// Rotations
TITLE_DATA(0x2072DC, f32, 0.99f);      // cosine of how far a turned direction may miss its target
TITLE_DATA(0x20F1E0, f32, 0.000001f);  // cosine below which a matrix counts as looking straight up or down

// File paths: the folder, then the name
TITLE_DATA(0x20EB8C, char[], "%s%s");      // in an archive
TITLE_DATA(0x20F1AC, char[], "D:%s%s");    // on the disc, when the folder begins with a backslash
TITLE_DATA(0x20F1B4, char[], "D:\\%s%s");  // on the disc, when it does not

// The arctangent table has 4096 steps from 0 to 1.
TITLE_DATA(0x20F1BC, f32, 1 / 4096.0f);
TITLE_DATA(0x20F1C0, f32, -4096.0f);
TITLE_DATA(0x20F1C4, f32, 4096.0f);

// Models: how a material's texture stages are named, and where textures and compiled models are found
TITLE_DATA(0x20F4A0, char[], "transform");
TITLE_DATA(0x20F4AC, char[], "emissive");
TITLE_DATA(0x20F4B8, char[], "spherical");
TITLE_DATA(0x20F4C4, char[], "textures\\");
TITLE_DATA(0x20F4D8, char[], "mdlc");
TITLE_DATA(0x20F558, char[], "shaded");
TITLE_DATA(0x20F8AC, char[], "mdl");
