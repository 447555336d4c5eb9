// What src/title/script reads.
#include "title/title_data.h"

TITLE_DATA(0x203D64, char[], "point");             // fourth kind word
TITLE_DATA(0x203D6C, char[], "quad");              // third kind word
TITLE_DATA(0x203D74, char[], "text");              // text kind word
TITLE_DATA(0x203D7C, char[], "number");            // number kind word
TITLE_DATA(0x203D84, char[], "health");            // health property
TITLE_DATA(0x203D94, char[], "hero1");             // hero object name
TITLE_DATA(0x203D9C, char[], "parent.");           // parent prefix
TITLE_DATA(0x203DA4, char[], "event 99");          // event type 99 name
TITLE_DATA(0x203DB8, char[], "prompt 37");         // prompt 37 event name
TITLE_DATA(0x203DC8, char[], "camera");            // camera placed event name
TITLE_DATA(0x203DD4, char[], "marker");            // focus marker event name
TITLE_DATA(0x203DE0, char[], "support");           // support change event name
TITLE_DATA(0x203DE8, char[], "hazard box");        // hazard box event name
TITLE_DATA(0x203DF4, char[], "room change");       // room change event name
TITLE_DATA(0x203E00, char[], "event 92");          // event type 92 name
TITLE_DATA(0x203E14, char[], "knock down");        // knock down over event name
TITLE_DATA(0x203E20, char[], "walks back");        // patrol return event name
TITLE_DATA(0x203E30, char[], "chases");            // patrol chase event name
TITLE_DATA(0x203E3C, char[], "searches");          // patrol search event name
TITLE_DATA(0x203E48, char[], "event 87");          // event type 87 name
TITLE_DATA(0x203E60, char[], "release");           // spell release event name
TITLE_DATA(0x203E6C, char[], "event 85");          // event type 85 name
TITLE_DATA(0x203E78, char[], "board lost");        // board lost event name
TITLE_DATA(0x203E88, char[], "board won");         // board won event name
TITLE_DATA(0x203E98, char[], "patrol alert");      // patrol alert event name
TITLE_DATA(0x203EA8, char[], "item filled");       // item filled event name
TITLE_DATA(0x203EB4, char[], "spell cast");        // spell cast event name
TITLE_DATA(0x203EC4, char[], "79");                // event type 79 name
TITLE_DATA(0x203ECC, char[], "borne");             // encounter hit event name
TITLE_DATA(0x203ED4, char[], "ride back");         // ride back event name
TITLE_DATA(0x203EE4, char[], "ride forward");      // ride forward event name
TITLE_DATA(0x203EF4, char[], "75");                // event type 75 name
TITLE_DATA(0x203EFC, char[], "event 73");          // event type 73 name
TITLE_DATA(0x203F10, char[], "event 72");          // event type 72 name
TITLE_DATA(0x203F20, char[], "event 71");          // event type 71 name
TITLE_DATA(0x203F50, char[], "worn down");         // worn down event name
TITLE_DATA(0x203F64, char[], "door passage");      // door passage event name
TITLE_DATA(0x203F74, char[], "creature spell 5");  // creature spell 5 second event name
TITLE_DATA(0x203F88, char[], "creature spell");    // creature spell 5 event name
TITLE_DATA(0x203F98, char[], "object");            // object received event name
TITLE_DATA(0x203FA8, char[], "61");                // event type 61 name
TITLE_DATA(0x203FB0, char[], "respawn");           // hero respawn event name
TITLE_DATA(0x203FB8, char[], "prompt 6");          // prompt 6 event name
TITLE_DATA(0x203FC4, char[], "event 58");          // event type 58 name
TITLE_DATA(0x203FD4, char[], "hoop missed");       // hoop missed event name
TITLE_DATA(0x203FE0, char[], "hoop");              // hoop hit event name
TITLE_DATA(0x203FE8, char[], "event 55");          // event type 55 name
TITLE_DATA(0x203FFC, char[], "event 54");          // event type 54 name
TITLE_DATA(0x204010, char[], "event 53");          // event type 53 name
TITLE_DATA(0x204024, char[], "flight bonus");      // flight bonus event name
TITLE_DATA(0x204038, char[], "event 51");          // event type 51 name
TITLE_DATA(0x20404C, char[], "event 50");          // event type 50 name
TITLE_DATA(0x204060, char[], "event 49");          // event type 49 name
TITLE_DATA(0x20406C, char[], "event 48");          // event type 48 name
TITLE_DATA(0x20407C, char[], "event 47");          // event type 47 name
TITLE_DATA(0x204090, char[], "event 46");          // event type 46 name
TITLE_DATA(0x2040A4, char[], "event 45");          // event type 45 name
TITLE_DATA(0x2040B8, char[], "event 44");          // event type 44 name
TITLE_DATA(0x2040CC, char[], "event 43");          // event type 43 name
TITLE_DATA(0x2040DC, char[], "event 42");          // event type 42 name
TITLE_DATA(0x2040F0, char[], "event 41");          // event type 41 name
TITLE_DATA(0x204104, char[], "event 40");          // event type 40 name
TITLE_DATA(0x204118, char[], "event 39");          // event type 39 name
TITLE_DATA(0x20412C, char[], "event 38");          // event type 38 name
TITLE_DATA(0x204140, char[], "event 37");          // event type 37 name
TITLE_DATA(0x20414C, char[], "event 36");          // event type 36 name
TITLE_DATA(0x204158, char[], "guide reached");     // guide reached event name
TITLE_DATA(0x204168, char[], "target lost");       // flight target lost event name
TITLE_DATA(0x204174, char[], "event 33");          // event type 33 name
TITLE_DATA(0x204188, char[], "event");             // event type 32 name
TITLE_DATA(0x204190, char[], "event 31");          // event type 31 name
TITLE_DATA(0x20419C, char[], "flight end");        // flight end event name
TITLE_DATA(0x2041A8, char[], "flight");            // flight start event name
TITLE_DATA(0x2041B0, char[], "event 28");          // event type 28 name
TITLE_DATA(0x2041C0, char[], "vibration");         // vibration zone event name
TITLE_DATA(0x2041CC, char[], "ledge volume");      // ledge volume event name
TITLE_DATA(0x2041DC, char[], "prompt 3");          // prompt 3 event name
TITLE_DATA(0x2041E8, char[], "outside");           // volume outside event name
TITLE_DATA(0x2041F4, char[], "event 23");          // event type 23 name
TITLE_DATA(0x204200, char[], "creature");          // creature spell 1 event name
TITLE_DATA(0x20420C, char[], "lift raised");       // lift raised event name
TITLE_DATA(0x20421C, char[], "lift lowered");      // lift lowered event name
TITLE_DATA(0x20422C, char[], "silent");            // silent event name
TITLE_DATA(0x204238, char[], "action in volume");  // action in volume event name
TITLE_DATA(0x20424C, char[], "action near");       // action near object event name
TITLE_DATA(0x20425C, char[], "event 16");          // event type 16 name
TITLE_DATA(0x20426C, char[], "volume");            // volume inside event name
TITLE_DATA(0x204274, char[], "event 14");          // event type 14 name
TITLE_DATA(0x204280, char[], "event 13");          // event type 13 name
TITLE_DATA(0x20428C, char[], "taken");             // item taken event name
TITLE_DATA(0x204294, char[], "target");            // target match event name
TITLE_DATA(0x2042A0, char[], "item");              // item collected event name
TITLE_DATA(0x2042A8, char[], "animation");         // animation frame event name
TITLE_DATA(0x2042B4, char[], "timer");             // timer event name
TITLE_DATA(0x2042BC, char[], "event 7");           // event type 7 name
TITLE_DATA(0x2042C8, char[], "event 6");           // event type 6 name
TITLE_DATA(0x2042D4, char[], "health");            // health gone event name
TITLE_DATA(0x2042DC, char[], "hit");               // hit event name
TITLE_DATA(0x2042E0, char[], "event 3");           // event type 3 name
TITLE_DATA(0x2042EC, char[], "hero far");          // hero far event name
TITLE_DATA(0x2042FC, char[], "hero near");         // hero near event name
TITLE_DATA(0x204308, char[], "events.def");        // event type file
TITLE_DATA(0x204318, char[], "value");             // parameter keyword
TITLE_DATA(0x204328, char[], "event");             // event section name
TITLE_DATA(0x204330, char[], "events");            // event list section name
TITLE_DATA(0x20E258, char[], "script.cmd");        // command file name
TITLE_DATA(0x20E268, char[], "argument");          // argument keyword
TITLE_DATA(0x20E274, char[], "command");           // command section name
TITLE_DATA(0x20E280, char[], "commands");          // command list section name
TITLE_DATA(0x20E28C, char[], "arg");               // parameter prefix
TITLE_DATA(0x20E290, char[], "none");              // no item name
TITLE_DATA(0x20E298, char[], "start");             // start up script name
TITLE_DATA(0x20E2A0, char[], "number");            // level value property
