// What src/title/actors reads.
#include "title/title_data.h"
#include "title_functions.h"

// How each behaviour state begins, goes on and ends
TITLE_DATA(0x212078, Function* [67][3], {
    [3] = {turning_object_enter, turning_object_update},
    [7] = {simple_character_create_stroller, simple_character_update_stroller, simple_character_release},
    [17] = {hero_controller_create, hero_update, hero_controller_destroy},
    [19] = {pickup_object_reset, pickup_object_update}, [37] = {prop_object_create, prop_object_update},
    [38] = {patrolling_creature_create, patrolling_creature_update, character_state_end_with_walker},
});

TITLE_DATA(0x2004F4, char[], "%s\\");           // model folder format
TITLE_DATA(0x20433C, char[], "trigger");        // level 9 trigger name
TITLE_DATA(0x20434C, char[], "grid 9");         // level 9 grid name
TITLE_DATA(0x204364, char[], "pane");           // level 12 instance name
TITLE_DATA(0x20438C, char[], "level volume");   // level volume name
TITLE_DATA(0x2043AC, f32, -0.5);                // facing away limit
TITLE_DATA(0x2043C8, char[], "timed");          // timed flag property
TITLE_DATA(0x2043D0, char[], "start state");    // start state property
TITLE_DATA(0x204A7C, char[], "walk");           // walk suffix
TITLE_DATA(0x204E04, char[], "run");            // run suffix
TITLE_DATA(0x2053D4, f32, -0.8);                // negative node turn limit
TITLE_DATA(0x205540, char[], "head");           // head name
TITLE_DATA(0x205548, char[], "head 2");         // class 98 head name
TITLE_DATA(0x205604, char[], "defeat");         // defeat suffix
TITLE_DATA(0x2056BC, char[], "escape");         // prop escape suffix
TITLE_DATA(0x2056CC, char[], "struggle");       // prop struggle suffix
TITLE_DATA(0x2056D8, char[], "restless");       // prop restless suffix
TITLE_DATA(0x2056E8, char[], "spare");          // prop spare suffix
TITLE_DATA(0x205704, char[], "hit");            // hit suffix
TITLE_DATA(0x20570C, char[], "carry3");         // prop gait 3 suffix
TITLE_DATA(0x205718, char[], "carry2");         // prop gait 2 suffix
TITLE_DATA(0x205724, char[], "carry1");         // prop gait 1 suffix
TITLE_DATA(0x205734, char[], "carry");          // prop carried suffix
TITLE_DATA(0x20573C, char[], "down");           // prop put down suffix
TITLE_DATA(0x20574C, char[], "stun");           // stun suffix
TITLE_DATA(0x205770, char[], " voice");         // prop companion suffix
TITLE_DATA(0x20577C, char[], "run speed");      // prop speed property
TITLE_DATA(0x20578C, char[], "prop barrier");   // prop barrier name
TITLE_DATA(0x2057AC, char[], "variant 2");      // prop variant 2 name
TITLE_DATA(0x2057B8, char[], "variant 1");      // prop variant 1 name
TITLE_DATA(0x2057D4, char[], "variant 4");      // prop variant 4 name
TITLE_DATA(0x2057E4, char[], "variant 3");      // prop variant 3 name
TITLE_DATA(0x2064C0, char[], "run steps");      // run step property
TITLE_DATA(0x2064CC, char[], "walk more");      // walk step 2 property
TITLE_DATA(0x2064D8, char[], "walk steps");     // walk step property
TITLE_DATA(0x20677C, f32, 0.95);                // far sight cosine
TITLE_DATA(0x206E8C, char[], "run more");       // run step 2 property
TITLE_DATA(0x206E98, char[], "node");           // turning node property
TITLE_DATA(0x206EA0, char[], "lunge range");    // lunge range property
TITLE_DATA(0x206EB4, char[], "third pause");    // third pause property
TITLE_DATA(0x206ECC, char[], "second pause");   // second pause property
TITLE_DATA(0x206EE0, char[], "pause");          // pause property
TITLE_DATA(0x206EEC, char[], "turn radius");    // turn radius property
TITLE_DATA(0x206EFC, char[], "tilt");           // tilt property
TITLE_DATA(0x206F0C, char[], "lift");           // lift property
TITLE_DATA(0x206F18, char[], "object 2");       // second object property
TITLE_DATA(0x206F24, char[], "object 1");       // first object property
TITLE_DATA(0x206F30, char[], "path height");    // path height property
TITLE_DATA(0x206F40, char[], "moving frames");  // moving frames property
TITLE_DATA(0x206F5C, char[], "escape mode");    // escape mode property
TITLE_DATA(0x206F6C, char[], "walk speed");     // walk speed property
TITLE_DATA(0x206F78, char[], "run speed");      // run speed property
TITLE_DATA(0x206F84, char[], "awareness");      // awareness volume
TITLE_DATA(0x206F94, char[], "strike");         // strike property
TITLE_DATA(0x207018, char[], "fps");            // rate suffix
TITLE_DATA(0x20703C, char[], "catch");          // catch suffix
TITLE_DATA(0x207044, char[], "idle 3");         // idle 3 suffix
TITLE_DATA(0x20704C, char[], "idle 2");         // idle 2 suffix
TITLE_DATA(0x207054, char[], "idle 1");         // idle 1 suffix
TITLE_DATA(0x20706C, char[], "turn 2");         // turn 2 suffix
TITLE_DATA(0x207080, char[], "turn 1");         // turn 1 suffix
TITLE_DATA(0x207090, char[], "launch");         // launch suffix
TITLE_DATA(0x20709C, char[], "look");           // look suffix
TITLE_DATA(0x2070A8, char[], "notice");         // notice suffix
TITLE_DATA(0x2070B0, char[], "var%d");          // variant suffix format
TITLE_DATA(0x2070B8, char[], "%svar%d");        // variant file format
