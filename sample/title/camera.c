// What src/title/camera reads.
#include "title/title_data.h"

// Where the camera finds the hero's body in his states from mounting (6) to riding (42); 3: in his frame.
TITLE_DATA(0x127D0, u8[37], {0, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 1, 3, 3, 3, 3, 3, 3,
                             3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 3, 2, 3, 3, 3, 0});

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
