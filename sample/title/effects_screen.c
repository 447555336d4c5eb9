// What src/title/effects/screen reads.
#include "title/title_data.h"

TITLE_DATA(0x1FB558, f32, 480.0);                                        // screen height
TITLE_DATA(0x200DF8, char[], "mirror2");                                 // second mirror surface room name
TITLE_DATA(0x208B64, char[], "plane3");                                  // first mirror object 3 name
TITLE_DATA(0x208B74, char[], "plane2");                                  // first mirror object 2 name
TITLE_DATA(0x208B84, char[], "plane1");                                  // first mirror object 1 name
TITLE_DATA(0x20A888, char[], "picture light");                           // live picture light 2 name
TITLE_DATA(0x20A898, char[], "picture light 1");                         // live picture light 1 name
TITLE_DATA(0x20A8AC, char[], "view");                                    // live picture camera name
TITLE_DATA(0x20A8B4, char[], "live picture");                            // live picture object name
TITLE_DATA(0x20A988, char[], "ripple.tga");                              // distortion texture name
TITLE_DATA(0x20AC98, char[], "mirror1");                                 // first mirror surface room name
TITLE_DATA(0x20ACA8, char[], "room1");                                   // first mirrored room name
TITLE_DATA(0x20AF5C, char[], "mirror camera 1");                         // first mirror camera name
TITLE_DATA(0x20AF74, char[], "surface2");                                // first mirror part 2 name
TITLE_DATA(0x20AF9C, char[], "surface1");                                // first mirror part 1 name
TITLE_DATA(0x20AFA8, char[], "mirror camera 2");                         // second mirror camera name
TITLE_DATA(0x20AFC4, char[], "surface");                                 // second mirror part name
TITLE_DATA(0x20AFE0, char[], "room2");                                   // second mirrored room name
TITLE_DATA(0x20BF2C, char[], "surface.tga");                             // part surface texture name
TITLE_DATA(0x20BF44, f32, 1000.0);                                       // part surface reach
TITLE_DATA(0x20C848, f32, 0.03);                                         // surface counter scroll rate
TITLE_DATA(0x20C930, char[], "mirror b");                                // second mirror room name
TITLE_DATA(0x20C940, char[], "mirror a");                                // first mirror room name
TITLE_DATA(0x20D2DC, char[], "wipe.tga");                                // screen wipe texture
TITLE_DATA(0x21AED0, f32[3][3], {{0, 0, 0}, {0, 0, 100}, {100, 0, 0}});  // second mirror points
