// What src/title/models reads: the words of model definitions. See sample/archive/models for a file made of them.
#include "title/title_data.h"

// Collision trees
TITLE_DATA(0x20AFF8, f32, 0.000001f);  // triangles with a smaller area (the square of twice of it) are left out

// Sections
TITLE_DATA(0x20F8A4, char[], "model");
TITLE_DATA(0x20F850, char[], "part");
TITLE_DATA(0x20F7BC, char[], "vertices");
TITLE_DATA(0x20DF10, char[], "vertex");
TITLE_DATA(0x20F788, char[], "triangles");
TITLE_DATA(0x20F774, char[], "morph");

// Of a model
TITLE_DATA(0x20F89C, char[], "parts");
TITLE_DATA(0x20F890, char[], "bones");
TITLE_DATA(0x20F884, char[], "include");
TITLE_DATA(0x20F874, char[], "intangible");
TITLE_DATA(0x20DF58, char[], "invisible");
TITLE_DATA(0x20F868, char[], "author");
TITLE_DATA(0x20F85C, char[], "version");

// Of a part
TITLE_DATA(0x204320, char[], "name");
TITLE_DATA(0x204BE4, char[], "textures");
TITLE_DATA(0x20F83C, char[], "remark");
TITLE_DATA(0x20F82C, char[], "has");
TITLE_DATA(0x20F820, char[], "combine");
TITLE_DATA(0x20F818, char[], "repeat");
TITLE_DATA(0x20F810, char[], "scroll");
TITLE_DATA(0x20F804, char[], "blend");
TITLE_DATA(0x20F7F8, char[], "surface");
TITLE_DATA(0x20F7EC, char[], "faces");
TITLE_DATA(0x20F7E0, char[], "points");
TITLE_DATA(0x20F7D4, char[], "hide");
TITLE_DATA(0x20F7C8, char[], "opacity");

// Of vertices and triangles
TITLE_DATA(0x20D984, char[], "at");
TITLE_DATA(0x20F7B4, char[], "normal");
TITLE_DATA(0x20F7AC, char[], "colour");
TITLE_DATA(0x20F7A8, char[], "uv0");
TITLE_DATA(0x20F7A4, char[], "uv1");
TITLE_DATA(0x20F7A0, char[], "uv2");
TITLE_DATA(0x20F79C, char[], "uv3");
TITLE_DATA(0x20F794, char[], "weights");
TITLE_DATA(0x20F780, char[], "corners");
TITLE_DATA(0x20DA00, char[], "count");

// What a part has: texture coordinates, normals and colours of vertices, and ways in which a stage's texture lies on it
TITLE_DATA(0x20F5C8, char[], "1uv");
TITLE_DATA(0x20F5C4, char[], "2uv");
TITLE_DATA(0x20F5C0, char[], "3uv");
TITLE_DATA(0x20F5BC, char[], "4uv");
TITLE_DATA(0x20F578, char[], "lit");
TITLE_DATA(0x20F500, char[], "colours");
TITLE_DATA(0x20F508, char[], "special");
TITLE_DATA(0x20F4F8, char[], "group1");
TITLE_DATA(0x20F4F0, char[], "group2");
TITLE_DATA(0x20F4E8, char[], "group3");
TITLE_DATA(0x20F4E0, char[], "group4");
TITLE_DATA(0x20F5B4, char[], "mirror0");
TITLE_DATA(0x20F5AC, char[], "mirror1");
TITLE_DATA(0x20F5A4, char[], "mirror2");
TITLE_DATA(0x20F59C, char[], "mirror3");
TITLE_DATA(0x20F594, char[], "scroll0");
TITLE_DATA(0x20F58C, char[], "scroll1");
TITLE_DATA(0x20F584, char[], "scroll2");
TITLE_DATA(0x20F57C, char[], "scroll3");
TITLE_DATA(0x20F56C, char[], "ramp0");
TITLE_DATA(0x20F560, char[], "ramp1");
TITLE_DATA(0x20F54C, char[], "ramp2");
TITLE_DATA(0x20F540, char[], "ramp3");
TITLE_DATA(0x20F534, char[], "cast0");
TITLE_DATA(0x20F528, char[], "cast1");
TITLE_DATA(0x20F51C, char[], "cast2");
TITLE_DATA(0x20F510, char[], "cast3");

// How textures and light are combined, by the numbers that materials have for it
TITLE_DATA(0x20F704, char[], "c0");
TITLE_DATA(0x20F700, char[], "c1");
TITLE_DATA(0x20F6E8, char[], "c2");
TITLE_DATA(0x20F6F8, char[], "c4");
TITLE_DATA(0x20F6D8, char[], "c5");
TITLE_DATA(0x20F6C8, char[], "c6");
TITLE_DATA(0x20F6B8, char[], "c7");
TITLE_DATA(0x20F6AC, char[], "c8");
TITLE_DATA(0x20F6A0, char[], "c9");
TITLE_DATA(0x20F68C, char[], "c10");
TITLE_DATA(0x20F6F0, char[], "c11");
TITLE_DATA(0x20F680, char[], "c12");
TITLE_DATA(0x20F65C, char[], "c15");
TITLE_DATA(0x20F648, char[], "c16");
TITLE_DATA(0x20F634, char[], "c18");
TITLE_DATA(0x20F61C, char[], "c19");
TITLE_DATA(0x20F608, char[], "c20");
TITLE_DATA(0x20F5EC, char[], "c22");
TITLE_DATA(0x20F66C, char[], "c23");
TITLE_DATA(0x20F5DC, char[], "c24");
TITLE_DATA(0x20F5D0, char[], "c25");

// How a part and what lies behind it are blended: the factor of each
TITLE_DATA(0x20F75C, char[], "nothing");
TITLE_DATA(0x20F758, char[], "all");
TITLE_DATA(0x20F74C, char[], "colour");
TITLE_DATA(0x20F73C, char[], "1-colour");
TITLE_DATA(0x20F730, char[], "alpha");
TITLE_DATA(0x20F724, char[], "1-alpha");
TITLE_DATA(0x20F718, char[], "ground");
TITLE_DATA(0x20F708, char[], "1-ground");

// Which side of triangles is hidden
TITLE_DATA(0x20F76C, char[], "neither");
TITLE_DATA(0x20F768, char[], "bak");
TITLE_DATA(0x20F764, char[], "fro");

TITLE_DATA(0x203760, char[], ".val");       // value table ending
TITLE_DATA(0x20701C, char[], ".anm");       // stored animation ending
TITLE_DATA(0x207024, char[], ".anm");       // animation ending
TITLE_DATA(0x2091E0, char[], "none");       // skip track keyword
TITLE_DATA(0x20D408, char[], ".skl");       // skeleton ending
TITLE_DATA(0x20D410, char[], ".trk");       // track ending
TITLE_DATA(0x20D418, char[], ".trkc");      // stored track ending
TITLE_DATA(0x20DEF8, char[], "trk");        // track extension
TITLE_DATA(0x20DEFC, char[], "skl");        // skeleton extension
TITLE_DATA(0x20DF98, char[], "place");      // key matrix keyword
TITLE_DATA(0x20DFAC, char[], "parent");     // node parent keyword
TITLE_DATA(0x20F8B0, char[], ".skc");       // compiled skeleton ending
TITLE_DATA(0x20F8B8, char[], ".anc");       // compiled animation ending
TITLE_DATA(0x20F8C0, char[], "anm");        // animation extension
TITLE_DATA(0x20F8C4, char[], "key");        // key section name
TITLE_DATA(0x20F8D0, char[], "rigid");      // rigid keyword
TITLE_DATA(0x20F8DC, char[], "keys");       // key count keyword
TITLE_DATA(0x20F8E4, char[], "animation");  // animation section name
TITLE_DATA(0x20F8F4, char[], "inverse");    // inverse bind keyword
TITLE_DATA(0x20F904, char[], "rest");       // bind matrix keyword
TITLE_DATA(0x20F910, char[], "bone");       // node section name
TITLE_DATA(0x20FE58, char[], ".trc");       // compiled track ending
TITLE_DATA(0x20FE60, char[], "hide");       // key hidden keyword
TITLE_DATA(0x20FE68, char[], "track");      // track section name
TITLE_DATA(0x20FEA8, f32, 16.0);            // greatest packed scale
TITLE_DATA(0x20FEAC, f32, 0.000095873799);  // track angle unit
TITLE_DATA(0x20FEB0, f64, 0.000001);        // least pitch cosine
TITLE_DATA(0x20FEB8, f32, 10430.378);       // track units in radian
TITLE_DATA(0x20FEBC, f32, 1000.0);          // greatest packed distance
TITLE_DATA(0x31CE04, f32, 0.001);           // ramp distance scale
TITLE_DATA(0x31CE08, u32, 1);               // main draw count

// How a material's texture stages are named, and where textures and compiled models are found
TITLE_DATA(0x20F4A0, char[], "transform");
TITLE_DATA(0x20F4AC, char[], "emissive");
TITLE_DATA(0x20F4B8, char[], "spherical");
TITLE_DATA(0x20F4C4, char[], "textures\\");
TITLE_DATA(0x20F4D8, char[], "mdlc");
TITLE_DATA(0x20F558, char[], "shaded");
TITLE_DATA(0x20F8AC, char[], "mdl");
