// What src/title/models reads: the words of model definitions. See sample/archive/models for a file made of them.
#include "title/title_data.h"

// Collision trees

// Sections

// Of a model

// Of a part

// Of vertices and triangles

// What a part has: texture coordinates, normals and colours of vertices, and ways in which a stage's texture lies on it

// How textures and light are combined, by the numbers that materials have for it

// How a part and what lies behind it are blended: the factor of each

// Which side of triangles is hidden

TITLE_DATA(0x20FEB0, f64, 0.000001);        // least pitch cosine
TITLE_DATA(0x31CE04, f32, 0.001);           // ramp distance scale
TITLE_DATA(0x31CE08, u32, 1);               // main draw count

// How a material's texture stages are named, and where textures and compiled models are found
TITLE_DATA(0x20F4D8, char[], "mdlc");
