// What src/title/camera reads.
#include "title/title_data.h"

// Where the camera finds the hero's body in his states from mounting (6) to riding (42); 3: in his frame.
TITLE_DATA(0x127D0, u8[37], {0, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 1, 3, 3, 3, 3, 3, 3,
                             3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 2, 3, 3, 3, 0});

TITLE_DATA(0x1FAB2C, char[], "camera");                      // camera section name
TITLE_DATA(0x1FAB34, f32, 0.008726646);                      // half degree
TITLE_DATA(0x1FAB3C, f32, 400.0);                            // largest sphere collider
TITLE_DATA(0x1FAB40, char[], "stairs wall 4");               // stairs wall 4 name
TITLE_DATA(0x1FAB5C, char[], "stairs wall 3");               // stairs wall 3 name
TITLE_DATA(0x1FAB78, char[], "stairs wall 2");               // stairs wall 2 name
TITLE_DATA(0x1FAB90, char[], "stairs wall 1");               // stairs wall 1 name
TITLE_DATA(0x1FABDC, f32, 0.02);                             // distance blend step
TITLE_DATA(0x1FABF4, f32, -30.0);                            // trail low gap
TITLE_DATA(0x1FAC14, char[], "stairs core");                 // stairs core name
TITLE_DATA(0x1FAC30, f32, -0.8);                             // zoom in threshold
TITLE_DATA(0x1FAC44, f32, 0.6);                              // narrow bounds share
TITLE_DATA(0x1FAC5C, f32, 0.2);                              // free camera dead zone
TITLE_DATA(0x1FACB4, char[], "cellar");                      // low probe room name
TITLE_DATA(0x1FAD80, char[], "part5");                       // hidden part 5 name
TITLE_DATA(0x1FAD88, char[], "part4");                       // hidden part 4 name
TITLE_DATA(0x1FAD90, char[], "part3");                       // hidden part 3 name
TITLE_DATA(0x1FAD98, char[], "part2");                       // hidden part 2 name
TITLE_DATA(0x1FADA8, f32, 1.8);                              // eye height
TITLE_DATA(0x1FAF2C, f32, 0.15);                             // look ease
TITLE_DATA(0x1FAF38, char[], "cam_");                        // camera prefix
TITLE_DATA(0x2072F4, char[], "falling effect  ");            // falling effect name
TITLE_DATA(0x210FC4, f32, 60.0);                             // camera field of view
TITLE_DATA(0x210FC8, f32[4], {0, 0.6666667, 1.3333334, 2});  // zoom values
TITLE_DATA(0x210FD8, f32, 0.2);                              // stretched trail pull
TITLE_DATA(0x210FDC, f32, 0.1);                              // pressed trail pull
TITLE_DATA(0x210FE0, f32, 0.1);                              // trail height pull
TITLE_DATA(0x210FE4, u8, 1);                                 // camera goal is set
TITLE_DATA(0x210FE8, f32, 1.0);                              // focus trail switch
TITLE_DATA(0x210FEC, f32, 1.0);                              // trail switch
TITLE_DATA(0x210FF0, f32, 1.0);                              // anchor step limit
TITLE_DATA(0x210FF4, u32, 1);                                // zoom level
TITLE_DATA(0x210FF8, f32, 500.0);                            // camera side height
