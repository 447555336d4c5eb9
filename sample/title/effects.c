// What src/title/effects reads.
#include "title/title_data.h"

TITLE_DATA(0x20A814, char[], "spark one");                // replaced effect name 1
TITLE_DATA(0x20A834, char[], "spark");                    // replaced effect name 2
TITLE_DATA(0x20A83C, char[], "spark two");                // replacing effect name
TITLE_DATA(0x20CB30, char[], "hidden 4");                 // hidden effect class 4
TITLE_DATA(0x20CB7C, char[], "new 6");                    // effect class for 6
TITLE_DATA(0x20CB9C, char[], "no27 15");                  // level 27 hidden class 15
TITLE_DATA(0x20CBE0, char[], "duel 5");                   // duel effect class 5
TITLE_DATA(0x20CC58, char[], "no27 14");                  // level 27 hidden class 14
TITLE_DATA(0x20CC7C, char[], "duel 4");                   // duel effect class 4
TITLE_DATA(0x20CC90, char[], "duel 1");                   // duel effect class 1
TITLE_DATA(0x20CCA0, char[], "old 5");                    // replaced effect class 5
TITLE_DATA(0x20CCD0, char[], "old 2");                    // replaced effect class 2
TITLE_DATA(0x20CCF8, char[], "duel 2");                   // duel effect class 2
TITLE_DATA(0x20CD08, char[], "hidden 3");                 // hidden effect class 3
TITLE_DATA(0x20CD14, char[], "hidden 2");                 // hidden effect class 2
TITLE_DATA(0x20CD3C, char[], "duel 3");                   // duel effect class 3
TITLE_DATA(0x20CD9C, char[], "limited 2");                // limited effect class 2
TITLE_DATA(0x20CDC4, char[], "new 3");                    // effect class for 3
TITLE_DATA(0x20CDFC, char[], "old 3");                    // replaced effect class 3
TITLE_DATA(0x20CE38, char[], "no27 13");                  // level 27 hidden class 13
TITLE_DATA(0x20CE54, char[], "no27 12");                  // level 27 hidden class 12
TITLE_DATA(0x20CE60, char[], "no27 11");                  // level 27 hidden class 11
TITLE_DATA(0x20CE70, char[], "old 4");                    // replaced effect class 4
TITLE_DATA(0x20CE7C, char[], "no27 10");                  // level 27 hidden class 10
TITLE_DATA(0x20CE88, char[], "hidden 1");                 // hidden effect class 1
TITLE_DATA(0x20CEA8, char[], "limited 5");                // limited effect class 5
TITLE_DATA(0x20CEB8, char[], "limited 1");                // limited effect class 1
TITLE_DATA(0x20CEC8, char[], "no27 9");                   // level 27 hidden class 9
TITLE_DATA(0x20CED8, char[], "no27 8");                   // level 27 hidden class 8
TITLE_DATA(0x20CEE8, char[], "limited 3");                // limited effect class 3
TITLE_DATA(0x20CEF4, char[], "no27 7");                   // level 27 hidden class 7
TITLE_DATA(0x20CF00, char[], "no27 6");                   // level 27 hidden class 6
TITLE_DATA(0x20CF10, char[], "no27 5");                   // level 27 hidden class 5
TITLE_DATA(0x20CF20, char[], "no27 4");                   // level 27 hidden class 4
TITLE_DATA(0x20CF2C, char[], "no27 3");                   // level 27 hidden class 3
TITLE_DATA(0x20CF34, char[], "limited 4");                // limited effect class 4
TITLE_DATA(0x20CF4C, char[], "no27 2");                   // level 27 hidden class 2
TITLE_DATA(0x20CF58, char[], "no27 1");                   // level 27 hidden class 1
TITLE_DATA(0x20CF64, char[], "old 1");                    // replaced effect class 1
TITLE_DATA(0x20CF6C, char[], "no duel 19");               // duel hidden effect 19
TITLE_DATA(0x20CF88, char[], "no duel 18");               // duel hidden effect 18
TITLE_DATA(0x20CFA8, char[], "no duel 17");               // duel hidden effect 17
TITLE_DATA(0x20CFC8, char[], "no duel 16");               // duel hidden effect 16
TITLE_DATA(0x20CFE4, char[], "no duel 15");               // duel hidden effect 15
TITLE_DATA(0x20CFF8, char[], "no duel 14");               // duel hidden effect 14
TITLE_DATA(0x20D010, char[], "no duel 13");               // duel hidden effect 13
TITLE_DATA(0x20D02C, char[], "no duel 12");               // duel hidden effect 12
TITLE_DATA(0x20D044, char[], "no duel 11");               // duel hidden effect 11
TITLE_DATA(0x20D05C, char[], "no duel 10");               // duel hidden effect 10
TITLE_DATA(0x20D078, char[], "no duel 9");                // duel hidden effect 9
TITLE_DATA(0x20D094, char[], "no duel 8");                // duel hidden effect 8
TITLE_DATA(0x20D0AC, char[], "no duel 7");                // duel hidden effect 7
TITLE_DATA(0x20D0C8, char[], "no duel 6");                // duel hidden effect 6
TITLE_DATA(0x20D0E8, char[], "no duel 5");                // duel hidden effect 5
TITLE_DATA(0x20D100, char[], "no duel 4");                // duel hidden effect 4
TITLE_DATA(0x20D118, char[], "no duel 3");                // duel hidden effect 3
TITLE_DATA(0x20D134, char[], "no duel 2");                // duel hidden effect 2
TITLE_DATA(0x20D14C, char[], "no duel 1");                // duel hidden effect 1
TITLE_DATA(0x20D168, char[], "hidden 16");                // level 16 hidden effect
TITLE_DATA(0x20D178, char[], "hidden 9");                 // level 9 hidden effect
TITLE_DATA(0x20D18C, char[], "hidden 12");                // level 12 hidden effect
TITLE_DATA(0x20D19C, char[], "hidden effect 4");          // hidden effect 4
TITLE_DATA(0x20D1BC, char[], "hidden effect 3");          // hidden effect 3
TITLE_DATA(0x20D1DC, char[], "hidden effect 2");          // hidden effect 2
TITLE_DATA(0x20D1FC, char[], "hidden effect 1");          // hidden effect 1
TITLE_DATA(0x20D22C, char[], "effect hidden by prefix");  // hidden effect prefix
TITLE_DATA(0x20D244, char[], "old 6");                    // replaced effect class 6
