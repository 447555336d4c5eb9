// What src/title/progress reads.
#include "title/title_data.h"

// Fixed tables that steer return points, regions, saving, item awards and save space, with card
// description keys and save picture names at the end. Many choices take two steps: a byte table
// ("cases") turns a number into an index, and the u32 table just before it ("entries") turns that
// index into an address. Each byte must therefore stay below the number of entries in its partner,
// and reordering entries means renumbering the bytes. Several numbers may share one entry, which
// is how the states without work of their own end up in a common place.
TITLE_DATA(0x246A4, u32[2], {0x2469D, 0x246A0});  // return point entries: kept, not kept
// Byte 3 is 1, which picks 0x246A0, not kept; byte 4 is 0, which picks 0x2469D, kept. The table
// starts right behind its two entries: 0x246A4 + 2 * 4 = 0x246AC.
TITLE_DATA(0x246AC, u8[26],
           {0, 0, 0, 1, 0, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 0, 1, 1, 1, 1, 1, 0});  // return point cases
// The first and last positions hold the same address, so regions 0 and 3 are treated alike.
TITLE_DATA(0x2AB3C, u32[4], {0x2AAF9, 0x2AB05, 0x2AB11, 0x2AAF9});  // region entries: Europe on most platforms
TITLE_DATA(0x2AD10, u32[6], {0x2AC20, 0x2AC40, 0x2AC60, 0x2AC80, 0x2ACA0, 0x2ACC0});  // slot name entries

// What the save machine takes for an answer, by state.
TITLE_DATA(0x2B2DC, u32[22], {0x2AF80, 0x2AF92, 0x2AFB1, 0x2AFD2, 0x2AFFD, 0x2B026, 0x2B051, 0x2B06D,
                              0x2B07E, 0x2B07F, 0x2B0A8, 0x2B0C6, 0x2B0DE, 0x2B106, 0x2B125, 0x2B13B,
                              0x2B151, 0x2B178, 0x2B190, 0x2B1A6, 0x2B1CC, 0x2B210});  // answer first entries
// 8 is the common case and leads to 0x2B07E, an address that the second, fourth and fifth entries
// hold too. Byte 3 is 15 instead and leads to 0x2B13B.
TITLE_DATA(0x2B334, u8[47],
           {8,  8, 8, 15, 8, 8, 8, 8, 1, 8, 12, 8, 8, 8, 8, 8,  14, 11, 8, 8,  8, 14, 13, 8,
            14, 1, 8, 8,  8, 8, 8, 8, 8, 8, 8,  8, 8, 8, 8, 10, 8,  2,  8, 14, 8, 8,  8});  // answer first cases
// Only index 3 leads away from the common 0x2B07E.
TITLE_DATA(0x2B364, u32[4], {0x2B07E, 0x2B07E, 0x2B07E, 0x2AFA6});                          // answer second entries
TITLE_DATA(0x2B374, u32[6], {0x2B210, 0x2B130, 0x2AFE7, 0x2B074, 0x2B0F9, 0x2B090});        // answer third entries
TITLE_DATA(0x2B38C, u32[6], {0x2B07E, 0x2B210, 0x2B07E, 0x2B07E, 0x2AFF2, 0x2B0EE});        // answer fourth entries
TITLE_DATA(0x2B3A4, u32[9],
           {0x2B07E, 0x2B1FC, 0x2B21B, 0x2B22A, 0x2B235, 0x2B25E, 0x2B287, 0x2B2B0, 0x2B2BB});  // answer fifth entries
// Bytes left out are 0, and entry 0 is the common 0x2B07E, so the gaps need no filling. The 5 and
// 6 follow the designator: bytes 99, 100 and 101 are 4, 5 and 6, and bytes 2 to 98 and 102 to 201
// stay 0.
TITLE_DATA(0x2B3C8, u8[202], {3, 2, [99] = 4, 5, 6});                                           // answer fifth cases

// What the save machine does, by state.
TITLE_DATA(0x2E2EC, u32[11],
           {0x2B9F0, 0x2BA1E, 0x2BA93, 0x2BBF5, 0x2BD32, 0x2BD3C, 0x2BFA2, 0x2C022, 0x2C2D2, 0x2C594,
            0x2E2CD});  // save first entries
// 10 is the common case here, the last entry, 0x2E2CD. Byte 3 is 2 and leads to 0x2BA93.
TITLE_DATA(0x2E318, u8[22],
           {0, 1, 10, 2, 10, 10, 3, 4, 10, 5, 10, 6, 10, 7, 10, 10, 8, 10, 10, 10, 10, 9});  // save first cases
TITLE_DATA(0x2E69C, u32[13],
           {0x2CA42, 0x2CA51, 0x2CA60, 0x2CA6F, 0x2CA7E, 0x2CA8D, 0x2CA9C, 0x2CAAB, 0x2CABA, 0x2CAC9, 0x2CAD8, 0x2CC2A,
            0x2E2CD});  // save second entries
// 12 leads to the same 0x2E2CD as 10 does in the first cases. Bytes 7 and 17 are both 8, so they
// share 0x2CABA.
TITLE_DATA(0x2E6D0, u8[21],
           {0, 1, 4, 5, 9, 6, 2, 8, 3, 12, 12, 12, 12, 12, 12, 7, 12, 8, 11, 12, 10});  // save second cases
TITLE_DATA(0x2E814, u32[9],
           {0x2CF8A, 0x2CF99, 0x2CFA8, 0x2CFB7, 0x2CFC6, 0x2CFD5, 0x2CFE4, 0x2CFF3, 0x2D002});  // save third entries
TITLE_DATA(0x2E880, u32[7],
           {0x2D180, 0x2D190, 0x2D1A0, 0x2D1B0, 0x2D1C0, 0x2D1D0, 0x2D1E0});  // slot name variant entries
TITLE_DATA(0x2E89C, u32[9],
           {0x2D5B2, 0x2D64E, 0x2D965, 0x2DD4A, 0x2DD55, 0x2DD60, 0x2DD6B, 0x2DF28, 0x2E2CD});  // save fourth entries
// The common case is 8, not 0, so the gaps must be filled by ranges: a byte left out would become
// 0 and lead to 0x2D5B2 instead of 0x2E2CD. Counting goes on after each range, which puts 2 at
// byte 102 and 3, 4 and 5 at bytes 199 to 201.
TITLE_DATA(0x2E8C0, u8[202], {0, 1, 7, 6, [4 ... 101] = 8, 2, [103 ... 198] = 8, 3, 4, 5});     // save fourth cases
TITLE_DATA(0x42190, u32[27], {0x41D44, 0x41E00, 0x41E13, 0x41E26, 0x41E39, 0x41E94, 0x41EBD, 0x41ECD, 0x41EDD, 0x41EED,
                              0x41EFD, 0x41F0D, 0x41F1D, 0x41F2D, 0x41F55, 0x41F7D, 0x41FA5, 0x41FCD, 0x41FF5, 0x4201D,
                              0x4202D, 0x4203D, 0x4204D, 0x42073, 0x42085, 0x420A9, 0x420F1});  // item award entries
// Two entries are shared: 26, the last one, and 0. Each index from 1 to 25 occurs once; byte 17,
// for example, is 25 and leads to 0x420A9.
TITLE_DATA(0x421FC, u8[48], {1,  2,  26, 3,  4,  26, 26, 26, 6,  26, 7,  8,  9,  26, 10, 26,
                             26, 25, 26, 5,  11, 12, 20, 26, 22, 23, 0,  26, 26, 26, 26, 26,
                             21, 0,  0,  13, 14, 15, 16, 17, 18, 0,  24, 0,  0,  19, 0,  0});  // item award cases
// Repeated addresses do the grouping here without a byte table: positions 1, 5 and 21 all hold
// 0x5145D.
TITLE_DATA(0x51B50, u32[26],
           {0x51344, 0x5145D, 0x515FD, 0x518FA, 0x51959, 0x5145D, 0x51344, 0x51361, 0x512D5,
            0x5130A, 0x512D5, 0x5130A, 0x515FD, 0x51773, 0x516E1, 0x517AC, 0x51B2F, 0x51A0D,
            0x516E1, 0x518AE, 0x51773, 0x5145D, 0x51361, 0x515FD, 0x51B2F, 0x51B2F});  // save space entries
TITLE_DATA(0x51BB8, u32[6], {0x514D5, 0x514E4, 0x514F3, 0x51521, 0x51547, 0x5156D});   // save space query entries
// 5 is the shared case, 0x5156D, for bytes 1, 2 and 8 to 12.
TITLE_DATA(0x51BD0, u8[15], {2, 5, 5, 3, 1, 1, 2, 2, 5, 5, 5, 5, 5, 2, 0});            // save space query cases
TITLE_DATA(0x51DCC, u32[5], {0x51CB0, 0x51CE7, 0x51D1E, 0x51D3A, 0x51DB5});            // save space message entries
// 4 is the shared case, 0x51DB5; bytes 5 to 8 are 1 and go to 0x51CE7 together.
TITLE_DATA(0x51DE0, u8[23],
           {3, 0, 4, 4, 4, 1, 1, 1, 1, 4, 0, 4, 4, 4, 2, 4, 4, 2, 4, 4, 4, 4, 4});  // save space message cases
TITLE_DATA(0x3808C, u32[3], {0x38020, 0x38040, 0x38060});                           // inventory group cases
// These bytes are the indices into the three addresses above: 0 to 5 and 15 give group 0, 7 to 12
// group 1, and 6, 13 and 14 group 2.
TITLE_DATA(0x38098, u8[16], {0, 0, 0, 0, 0, 0, 2, 1, 1, 1, 1, 1, 1, 2, 2, 0});      // inventory groups

// One block of 100 keys, from 101 down to 2, each ended by its own zero; the last zero comes from
// the literal itself. Underscores pad the numbers, so keys have one length down to 53 and a
// shorter one from 52 on. Changing the length of a key moves all keys behind it.
TITLE_DATA(
    0x1FEEF0, char[],
    "card text __________________101\0card text __________________100\0card text ___________________99\0card text "
    "___________________98\0card text ___________________97\0card text ___________________96\0card text "
    "___________________95\0card text ___________________94\0card text ___________________93\0card text "
    "___________________92\0card text ___________________91\0card text ___________________90\0card text "
    "___________________89\0card text ___________________88\0card text ___________________87\0card text "
    "___________________86\0card text ___________________85\0card text ___________________84\0card text "
    "___________________83\0card text ___________________82\0card text ___________________81\0card text "
    "___________________80\0card text ___________________79\0card text ___________________78\0card text "
    "___________________77\0card text ___________________76\0card text ___________________75\0card text "
    "___________________74\0card text ___________________73\0card text ___________________72\0card text "
    "___________________71\0card text ___________________70\0card text ___________________69\0card text "
    "___________________68\0card text ___________________67\0card text ___________________66\0card text "
    "___________________65\0card text ___________________64\0card text ___________________63\0card text "
    "___________________62\0card text ___________________61\0card text ___________________60\0card text "
    "___________________59\0card text ___________________58\0card text ___________________57\0card text "
    "___________________56\0card text ___________________55\0card text ___________________54\0card text "
    "___________________53\0card text _______________52\0card text _______________51\0card text "
    "_______________50\0card text _______________49\0card text _______________48\0card text _______________47\0card "
    "text _______________46\0card text _______________45\0card text _______________44\0card text "
    "_______________43\0card text _______________42\0card text _______________41\0card text _______________40\0card "
    "text _______________39\0card text _______________38\0card text _______________37\0card text "
    "_______________36\0card text _______________35\0card text _______________34\0card text _______________33\0card "
    "text _______________32\0card text _______________31\0card text _______________30\0card text "
    "_______________29\0card text _______________28\0card text _______________27\0card text _______________26\0card "
    "text _______________25\0card text _______________24\0card text _______________23\0card text "
    "_______________22\0card text _______________21\0card text _______________20\0card text _______________19\0card "
    "text _______________18\0card text _______________17\0card text _______________16\0card text "
    "_______________15\0card text _______________14\0card text _______________13\0card text _______________12\0card "
    "text _______________11\0card text _______________10\0card text ________________9\0card text "
    "________________8\0card text ________________7\0card text ________________6\0card text ________________5\0card "
    "text ________________4\0card text ________________3\0card text ________________2");  // card description keys
// All three positions name the same picture, so the index makes no difference to what is shown.
TITLE_DATA(0x2116D4, const char* [3],
           {"hud\\inventory16.tga", "hud\\inventory16.tga", "hud\\inventory16.tga"});  // save picture names
