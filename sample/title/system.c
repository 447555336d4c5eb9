// What src/title/system reads.
#include "title/title_data.h"

TITLE_DATA(0x1FBA38, char[], "menus\\buttons.tga");
TITLE_DATA(0x1FBA58, char[], "menus\\buttons.tga");
TITLE_DATA(0x1FBE80, char[], ".");        // name separator
TITLE_DATA(0x200C60, char[], "grounds");  // hub entry room name
TITLE_DATA(0x201030, char[], "book");
TITLE_DATA(0x201B48, char[], "lower level");  // sub level root name
TITLE_DATA(0x201B58, char[], "upper level");  // level root name
TITLE_DATA(0x203F2C, char[], "cut");          // cutting spell name
TITLE_DATA(0x203F38, char[], "fire");         // fire spell name
TITLE_DATA(0x203F44, char[], "knock");        // knock back spell name
TITLE_DATA(0x203FA0, char[], "light");        // light spell name
TITLE_DATA(0x20448C, char[], "stand");        // stand suffix
TITLE_DATA(0x204930, char[], "h1");           // strike suffix
TITLE_DATA(0x204C90, char[], "sparkle");      // effect suffix
TITLE_DATA(0x204E18, char[], "recover");      // recover suffix
TITLE_DATA(0x204F90, char[], "adopted");
TITLE_DATA(0x2055E8, char[], "h2");            // lunge suffix
TITLE_DATA(0x2056A0, char[], "body");          // body volume name
TITLE_DATA(0x205744, char[], "up");            // take up suffix
TITLE_DATA(0x2057A4, char[], "ferry");         // ferry name
TITLE_DATA(0x20702C, char[], "extra 2");       // extra 2 suffix
TITLE_DATA(0x207034, char[], "extra 1");       // extra 1 suffix
TITLE_DATA(0x20705C, char[], "h3");            // lunge 2 suffix
TITLE_DATA(0x20A3EC, char[], "glow");          // glow class name
TITLE_DATA(0x20BF08, f32, 0.00990099);         // card score share
TITLE_DATA(0x20C430, f64, 6.283185307179586);  // full turn f64
TITLE_DATA(0x20F498, char[], "frame");         // profile root name
TITLE_DATA(0x21B7B8, u32, 60);                 // ticks per second
TITLE_DATA(0x21B7BC, f32, 0.016666668);        // frame duration
