// What src/title/scene reads.
#include "title/title_data.h"

TITLE_DATA(0xEC2C8, u8[68], {1, 0, [2 ... 67] = 2});       // light file choices
TITLE_DATA(0x17CD30, u32[5], {3, 2, 1, 1, 3});             // places of light kinds
TITLE_DATA(0x208C18, char[], "s173");                      // list 6 still object 4 name
TITLE_DATA(0x208C20, char[], "s172");                      // list 6 still object 3 name
TITLE_DATA(0x208C28, char[], "s171");                      // list 6 still object 2 name
TITLE_DATA(0x209CF8, char[], "disc");                      // billboard part name
TITLE_DATA(0x209D00, char[], "moon");                      // two axis billboard name
TITLE_DATA(0x20A0A8, char[], "la");                        // pool light a name
TITLE_DATA(0x20A0AC, char[], "lb");                        // pool light b name
TITLE_DATA(0x20A0E0, char[], "special 2");                 // specially lit object 2 name
TITLE_DATA(0x20ACE0, char[], "shown");                     // cutscene 5 shown lights owner
TITLE_DATA(0x20ACE8, char[], "shown 3");                   // always shown lights owner 3
TITLE_DATA(0x20ACF4, char[], "shown 2");                   // always shown lights owner 2
TITLE_DATA(0x20AD00, char[], "shown 1");                   // always shown lights owner 1
TITLE_DATA(0x20AD0C, char[], "unlisted");                  // level 9 unlisted object name
TITLE_DATA(0x20AD1C, f32, 0.35);                           // special light factor 2
TITLE_DATA(0x20AD20, f32, 0.45);                           // special light factor 1
TITLE_DATA(0x20AD24, char[], "special 1");                 // specially lit object 1 name
TITLE_DATA(0x20AD38, char[], "lights%d.dat");              // light data file format
TITLE_DATA(0x20AD48, char[], "%s_%d.lgt");                 // light resource format
TITLE_DATA(0x20AD58, char[], "l7");                        // level 7 lit object name
TITLE_DATA(0x20ADC4, char[], "s238");                      // level 29 still object 24 name
TITLE_DATA(0x20ADCC, char[], "l29_4");                     // level 29 lit object 4 name
TITLE_DATA(0x20ADDC, char[], "l29_3");                     // level 29 lit object 3 name
TITLE_DATA(0x20ADEC, char[], "l29_2");                     // level 29 lit object 2 name
TITLE_DATA(0x20ADFC, char[], "l29_1");                     // level 29 lit object 1 name
TITLE_DATA(0x20AE0C, char[], "s233");                      // level 20 still object 60 name
TITLE_DATA(0x20AE1C, char[], "s232");                      // level 20 still object 59 name
TITLE_DATA(0x20AE24, char[], "s229");                      // level 20 still object 56 name
TITLE_DATA(0x20AE30, char[], "s228");                      // level 20 still object 55 name
TITLE_DATA(0x20AE38, char[], "s227");                      // level 20 still object 54 name
TITLE_DATA(0x20AE44, char[], "s226");                      // level 20 still object 53 name
TITLE_DATA(0x20AE4C, char[], "s231");                      // level 20 still object 58 name
TITLE_DATA(0x20AE58, char[], "s230");                      // level 20 still object 57 name
TITLE_DATA(0x20AE60, char[], "s224");                      // level 20 still object 51 name
TITLE_DATA(0x20AE68, char[], "s225");                      // level 20 still object 52 name
TITLE_DATA(0x20AE74, char[], "s222");                      // level 20 still object 49 name
TITLE_DATA(0x20AE7C, char[], "s221");                      // level 20 still object 48 name
TITLE_DATA(0x20AE88, char[], "s220");                      // level 20 still object 47 name
TITLE_DATA(0x20AE90, char[], "s219");                      // level 20 still object 46 name
TITLE_DATA(0x20AE9C, char[], "s218");                      // level 20 still object 45 name
TITLE_DATA(0x20AEA4, char[], "s217");                      // level 20 still object 44 name
TITLE_DATA(0x20AEB0, char[], "s216");                      // level 20 still object 43 name
TITLE_DATA(0x20AEB8, char[], "s035");                      // level 9 still object 15 name
TITLE_DATA(0x20AEC4, char[], "s034");                      // level 9 still object 14 name
TITLE_DATA(0x20AED0, char[], "l9_3");                      // level 9 lit object 2 name
TITLE_DATA(0x20AED8, char[], "l9_2");                      // level 9 lit object 1 name
TITLE_DATA(0x20AEE0, char[], "s007");                      // level 6 still object 8 name
TITLE_DATA(0x20AEF0, f32, 10000.0);                        // greatest half height
TITLE_DATA(0x20AEF4, char[], "lgt");                       // light data extension
TITLE_DATA(0x20AEF8, char[], "lit");                       // scene light name
TITLE_DATA(0x20AEFC, char[], "main light");                // main light name
TITLE_DATA(0x20AF0C, f32, 1e10);                           // nearest search begin
TITLE_DATA(0x20AF10, char[], "light holder");              // light spell holder name
TITLE_DATA(0x20B154, char[], "s245_still_object_of_the");  // any level still object 7 name
TITLE_DATA(0x20B170, char[], "s244_still_object_of_the");  // any level still object 6 name
TITLE_DATA(0x20B18C, char[], "s243_still_object_of_the");  // any level still object 5 name
TITLE_DATA(0x20B1A8, char[], "s242_still_object_of_the");  // any level still object 4 name
TITLE_DATA(0x20B1C4, char[], "s241_still_object_of_the");  // any level still object 3 name
TITLE_DATA(0x20B1E0, char[], "s240_still_object_of_the");  // any level still object 2 name
TITLE_DATA(0x20B1FC, char[], "s239_still_object_");        // any level still object 1 name
TITLE_DATA(0x20B210, char[], "s236");                      // level 29 still object 6 name
TITLE_DATA(0x20B21C, char[], "s235");                      // level 29 still object 5 name
TITLE_DATA(0x20B228, char[], "s234");                      // level 29 still object 4 name
TITLE_DATA(0x20B23C, char[], "s223");                      // level 20 still object 50 name
TITLE_DATA(0x20B258, char[], "s214");                      // level 20 still object 40 name
TITLE_DATA(0x20B264, char[], "s213");                      // level 20 still object 39 name
TITLE_DATA(0x20B270, char[], "s212");                      // level 20 still object 38 name
TITLE_DATA(0x20B27C, char[], "s211");                      // level 20 still object 37 name
TITLE_DATA(0x20B288, char[], "s210");                      // level 20 still object 36 name
TITLE_DATA(0x20B29C, char[], "s209");                      // level 20 still object 35 name
TITLE_DATA(0x20B2B0, char[], "s208");                      // level 20 still object 34 name
TITLE_DATA(0x20B2C0, char[], "s207");                      // level 20 still object 33 name
TITLE_DATA(0x20B2D0, char[], "s206");                      // level 20 still object 32 name
TITLE_DATA(0x20B2DC, char[], "s205");                      // level 20 still object 31 name
TITLE_DATA(0x20B2E8, char[], "s204");                      // level 20 still object 30 name
TITLE_DATA(0x20B304, char[], "s203");                      // level 20 still object 28 name
TITLE_DATA(0x20B314, char[], "s202");                      // level 20 still object 27 name
TITLE_DATA(0x20B328, char[], "s201");                      // level 20 still object 26 name
TITLE_DATA(0x20B334, char[], "s200");                      // level 20 still object 24 name
TITLE_DATA(0x20B344, char[], "s199");                      // level 20 still object 23 name
TITLE_DATA(0x20B354, char[], "s198");                      // level 20 still object 22 name
TITLE_DATA(0x20B364, char[], "s197");                      // level 20 still object 21 name
TITLE_DATA(0x20B374, char[], "s196");                      // level 20 still object 20 name
TITLE_DATA(0x20B380, char[], "s195");                      // level 20 still object 19 name
TITLE_DATA(0x20B38C, char[], "s194");                      // level 20 still object 18 name
TITLE_DATA(0x20B398, char[], "s193");                      // level 20 still object 16 name
TITLE_DATA(0x20B3B8, char[], "s192");                      // level 20 still object 14 name
TITLE_DATA(0x20B3C8, char[], "s191");                      // level 20 still object 13 name
TITLE_DATA(0x20B3D8, char[], "s190");                      // level 20 still object 12 name
TITLE_DATA(0x20B3E8, char[], "s189");                      // level 20 still object 10 name
TITLE_DATA(0x20B3FC, char[], "s188");                      // level 20 still object 8 name
TITLE_DATA(0x20B40C, char[], "s187");                      // level 20 still object 5 name
TITLE_DATA(0x20B420, char[], "s186");                      // level 20 still object 4 name
TITLE_DATA(0x20B434, char[], "s185");                      // level 20 still object 3 name
TITLE_DATA(0x20B448, char[], "s184");                      // list 6 still object 16 name
TITLE_DATA(0x20B458, char[], "s183");                      // list 6 still object 15 name
TITLE_DATA(0x20B464, char[], "s182");                      // list 6 still object 14 name
TITLE_DATA(0x20B474, char[], "s181");                      // list 6 still object 13 name
TITLE_DATA(0x20B480, char[], "s180");                      // list 6 still object 12 name
TITLE_DATA(0x20B48C, char[], "s179");                      // list 6 still object 10 name
TITLE_DATA(0x20B498, char[], "s178");                      // list 6 still object 9 name
TITLE_DATA(0x20B4AC, char[], "s177");                      // list 6 still object 8 name
TITLE_DATA(0x20B4BC, char[], "s176");                      // list 6 still object 7 name
TITLE_DATA(0x20B4CC, char[], "s175");                      // list 6 still object 6 name
TITLE_DATA(0x20B4D4, char[], "s174");                      // list 6 still object 5 name
TITLE_DATA(0x20B4DC, char[], "s170");                      // list 5 still object 84 name
TITLE_DATA(0x20B4E8, char[], "s169");                      // list 5 still object 83 name
TITLE_DATA(0x20B4F4, char[], "s168");                      // list 5 still object 82 name
TITLE_DATA(0x20B4FC, char[], "s167");                      // list 5 still object 81 name
TITLE_DATA(0x20B504, char[], "s166");                      // list 5 still object 80 name
TITLE_DATA(0x20B510, char[], "s165");                      // list 5 still object 79 name
TITLE_DATA(0x20B51C, char[], "s164");                      // list 5 still object 78 name
TITLE_DATA(0x20B528, char[], "s163");                      // list 5 still object 77 name
TITLE_DATA(0x20B530, char[], "s162");                      // list 5 still object 76 name
TITLE_DATA(0x20B538, char[], "s161");                      // list 5 still object 75 name
TITLE_DATA(0x20B540, char[], "s160");                      // list 5 still object 74 name
TITLE_DATA(0x20B548, char[], "s159");                      // list 5 still object 73 name
TITLE_DATA(0x20B558, char[], "s158");                      // list 5 still object 72 name
TITLE_DATA(0x20B568, char[], "s157");                      // list 5 still object 71 name
TITLE_DATA(0x20B57C, char[], "s156");                      // list 5 still object 70 name
TITLE_DATA(0x20B594, char[], "s155");                      // list 5 still object 69 name
TITLE_DATA(0x20B5AC, char[], "s154");                      // list 5 still object 68 name
TITLE_DATA(0x20B5C0, char[], "s153");                      // list 5 still object 67 name
TITLE_DATA(0x20B5C8, char[], "s152");                      // list 5 still object 66 name
TITLE_DATA(0x20B5D0, char[], "s151");                      // list 5 still object 65 name
TITLE_DATA(0x20B5D8, char[], "s150");                      // list 5 still object 64 name
TITLE_DATA(0x20B5E0, char[], "s149");                      // list 5 still object 63 name
TITLE_DATA(0x20B5E8, char[], "s148");                      // list 5 still object 62 name
TITLE_DATA(0x20B5F0, char[], "s147");                      // list 5 still object 61 name
TITLE_DATA(0x20B5FC, char[], "s146");                      // list 5 still object 60 name
TITLE_DATA(0x20B60C, char[], "s145");                      // list 5 still object 59 name
TITLE_DATA(0x20B61C, char[], "s144");                      // list 5 still object 58 name
TITLE_DATA(0x20B628, char[], "s143");                      // list 5 still object 57 name
TITLE_DATA(0x20B634, char[], "s142");                      // list 5 still object 56 name
TITLE_DATA(0x20B640, char[], "s141");                      // list 5 still object 55 name
TITLE_DATA(0x20B64C, char[], "s140");                      // list 5 still object 54 name
TITLE_DATA(0x20B658, char[], "s139");                      // list 5 still object 53 name
TITLE_DATA(0x20B664, char[], "s138");                      // list 5 still object 52 name
TITLE_DATA(0x20B670, char[], "s137");                      // list 5 still object 51 name
TITLE_DATA(0x20B688, char[], "s136");                      // list 5 still object 50 name
TITLE_DATA(0x20B6A0, char[], "s135");                      // list 5 still object 49 name
TITLE_DATA(0x20B6B0, char[], "s134");                      // list 5 still object 48 name
TITLE_DATA(0x20B6B8, char[], "s133");                      // list 5 still object 47 name
TITLE_DATA(0x20B6C0, char[], "s132");                      // list 5 still object 46 name
TITLE_DATA(0x20B6C8, char[], "s131");                      // list 5 still object 45 name
TITLE_DATA(0x20B6D0, char[], "s130");                      // list 5 still object 44 name
TITLE_DATA(0x20B6D8, char[], "s129");                      // list 5 still object 43 name
TITLE_DATA(0x20B6E0, char[], "s128");                      // list 5 still object 42 name
TITLE_DATA(0x20B6E8, char[], "s127");                      // list 5 still object 41 name
TITLE_DATA(0x20B6F8, char[], "s126");                      // list 5 still object 40 name
TITLE_DATA(0x20B708, char[], "s125");                      // list 5 still object 39 name
TITLE_DATA(0x20B718, char[], "s124");                      // list 5 still object 38 name
TITLE_DATA(0x20B728, char[], "s123");                      // list 5 still object 37 name
TITLE_DATA(0x20B738, char[], "s122");                      // list 5 still object 36 name
TITLE_DATA(0x20B748, char[], "s121");                      // list 5 still object 35 name
TITLE_DATA(0x20B758, char[], "s120");                      // list 5 still object 34 name
TITLE_DATA(0x20B768, char[], "s119");                      // list 5 still object 33 name
TITLE_DATA(0x20B778, char[], "s118");                      // list 5 still object 32 name
TITLE_DATA(0x20B788, char[], "s117");                      // list 5 still object 31 name
TITLE_DATA(0x20B798, char[], "s116");                      // list 5 still object 30 name
TITLE_DATA(0x20B7A8, char[], "s115");                      // list 5 still object 29 name
TITLE_DATA(0x20B7B8, char[], "s114");                      // list 5 still object 28 name
TITLE_DATA(0x20B7C8, char[], "s113");                      // list 5 still object 27 name
TITLE_DATA(0x20B7D8, char[], "s112");                      // list 5 still object 26 name
TITLE_DATA(0x20B7E8, char[], "s111");                      // list 5 still object 25 name
TITLE_DATA(0x20B7F8, char[], "s110");                      // list 5 still object 24 name
TITLE_DATA(0x20B808, char[], "s109");                      // list 5 still object 23 name
TITLE_DATA(0x20B818, char[], "s108");                      // list 5 still object 22 name
TITLE_DATA(0x20B828, char[], "s107");                      // list 5 still object 21 name
TITLE_DATA(0x20B830, char[], "s106");                      // list 5 still object 20 name
TITLE_DATA(0x20B838, char[], "s105");                      // list 5 still object 19 name
TITLE_DATA(0x20B844, char[], "s104");                      // list 5 still object 18 name
TITLE_DATA(0x20B84C, char[], "s103");                      // list 5 still object 17 name
TITLE_DATA(0x20B854, char[], "s102");                      // list 5 still object 16 name
TITLE_DATA(0x20B860, char[], "s101");                      // list 5 still object 15 name
TITLE_DATA(0x20B870, char[], "s100");                      // list 5 still object 14 name
TITLE_DATA(0x20B884, char[], "s099");                      // list 5 still object 13 name
TITLE_DATA(0x20B88C, char[], "s098");                      // list 5 still object 12 name
TITLE_DATA(0x20B894, char[], "s097");                      // list 5 still object 11 name
TITLE_DATA(0x20B89C, char[], "s096");                      // list 5 still object 10 name
TITLE_DATA(0x20B8A4, char[], "s095");                      // list 5 still object 9 name
TITLE_DATA(0x20B8AC, char[], "s094");                      // list 5 still object 8 name
TITLE_DATA(0x20B8B4, char[], "s093");                      // list 5 still object 7 name
TITLE_DATA(0x20B8BC, char[], "s092");                      // list 5 still object 6 name
TITLE_DATA(0x20B8C4, char[], "s091");                      // list 5 still object 5 name
TITLE_DATA(0x20B8CC, char[], "s090");                      // list 5 still object 4 name
TITLE_DATA(0x20B8D4, char[], "s089");                      // list 5 still object 3 name
TITLE_DATA(0x20B8DC, char[], "s088");                      // list 5 still object 2 name
TITLE_DATA(0x20B8EC, char[], "s087");                      // list 5 still object 1 name
TITLE_DATA(0x20B8F8, char[], "s086");                      // list 4 still object 42 name
TITLE_DATA(0x20B90C, char[], "s085");                      // list 4 still object 41 name
TITLE_DATA(0x20B924, char[], "s084");                      // list 4 still object 40 name
TITLE_DATA(0x20B940, char[], "s083");                      // list 4 still object 39 name
TITLE_DATA(0x20B958, char[], "s082");                      // list 4 still object 38 name
TITLE_DATA(0x20B970, char[], "s081");                      // list 4 still object 37 name
TITLE_DATA(0x20B984, char[], "s080");                      // list 4 still object 36 name
TITLE_DATA(0x20B998, char[], "s079");                      // list 4 still object 35 name
TITLE_DATA(0x20B9AC, char[], "s078");                      // list 4 still object 34 name
TITLE_DATA(0x20B9C4, char[], "s077");                      // list 4 still object 33 name
TITLE_DATA(0x20B9DC, char[], "s076");                      // list 4 still object 32 name
TITLE_DATA(0x20B9EC, char[], "s075");                      // list 4 still object 31 name
TITLE_DATA(0x20B9FC, char[], "s074");                      // list 4 still object 30 name
TITLE_DATA(0x20BA0C, char[], "s073");                      // list 4 still object 29 name
TITLE_DATA(0x20BA20, char[], "s072");                      // list 4 still object 28 name
TITLE_DATA(0x20BA38, char[], "s071");                      // list 4 still object 27 name
TITLE_DATA(0x20BA50, char[], "s070");                      // list 4 still object 25 name
TITLE_DATA(0x20BA68, char[], "s069");                      // list 4 still object 24 name
TITLE_DATA(0x20BA80, char[], "s068");                      // list 4 still object 23 name
TITLE_DATA(0x20BA9C, char[], "s067");                      // list 4 still object 22 name
TITLE_DATA(0x20BAB4, char[], "s066");                      // list 4 still object 21 name
TITLE_DATA(0x20BACC, char[], "s065");                      // list 4 still object 20 name
TITLE_DATA(0x20BAE4, char[], "s064");                      // list 4 still object 19 name
TITLE_DATA(0x20BB00, char[], "s063");                      // list 4 still object 18 name
TITLE_DATA(0x20BB1C, char[], "s062");                      // list 4 still object 17 name
TITLE_DATA(0x20BB38, char[], "s061");                      // list 4 still object 16 name
TITLE_DATA(0x20BB54, char[], "s060");                      // list 4 still object 15 name
TITLE_DATA(0x20BB74, char[], "s059");                      // list 4 still object 14 name
TITLE_DATA(0x20BB94, char[], "s058");                      // list 4 still object 13 name
TITLE_DATA(0x20BBA8, char[], "s057");                      // list 4 still object 12 name
TITLE_DATA(0x20BBBC, char[], "s056");                      // list 4 still object 11 name
TITLE_DATA(0x20BBD0, char[], "s055");                      // list 4 still object 10 name
TITLE_DATA(0x20BBE4, char[], "s054");                      // list 4 still object 9 name
TITLE_DATA(0x20BBF8, char[], "s053");                      // list 4 still object 8 name
TITLE_DATA(0x20BC0C, char[], "s052");                      // list 4 still object 7 name
TITLE_DATA(0x20BC1C, char[], "s051");                      // list 4 still object 6 name
TITLE_DATA(0x20BC2C, char[], "s050");                      // list 4 still object 5 name
TITLE_DATA(0x20BC40, char[], "s049");                      // list 4 still object 3 name
TITLE_DATA(0x20BC4C, char[], "s048");                      // level 9 still object 29 name
TITLE_DATA(0x20BC60, char[], "s047");                      // level 9 still object 28 name
TITLE_DATA(0x20BC74, char[], "s046");                      // level 9 still object 27 name
TITLE_DATA(0x20BC90, char[], "s045");                      // level 9 still object 25 name
TITLE_DATA(0x20BCA0, char[], "s044");                      // level 9 still object 24 name
TITLE_DATA(0x20BCB0, char[], "s043");                      // level 9 still object 23 name
TITLE_DATA(0x20BCB8, char[], "s042");                      // level 9 still object 22 name
TITLE_DATA(0x20BCCC, char[], "s041");                      // level 9 still object 21 name
TITLE_DATA(0x20BCD8, char[], "s040");                      // level 9 still object 20 name
TITLE_DATA(0x20BCEC, char[], "s039");                      // level 9 still object 19 name
TITLE_DATA(0x20BD00, char[], "s038");                      // level 9 still object 18 name
TITLE_DATA(0x20BD0C, char[], "s037");                      // level 9 still object 17 name
TITLE_DATA(0x20BD20, char[], "s036");                      // level 9 still object 16 name
TITLE_DATA(0x20BD2C, char[], "s033");                      // level 9 still object 13 name
TITLE_DATA(0x20BD3C, char[], "s032");                      // level 9 still object 12 name
TITLE_DATA(0x20BD50, char[], "s031");                      // level 9 still object 11 name
TITLE_DATA(0x20BD64, char[], "s030");                      // level 9 still object 10 name
TITLE_DATA(0x20BD70, char[], "s029");                      // level 9 still object 9 name
TITLE_DATA(0x20BD80, char[], "s028");                      // level 9 still object 8 name
TITLE_DATA(0x20BD90, char[], "s027");                      // level 9 still object 7 name
TITLE_DATA(0x20BDA4, char[], "s026");                      // level 9 still object 6 name
TITLE_DATA(0x20BDAC, char[], "s025");                      // level 9 still object 5 name
TITLE_DATA(0x20BDB4, char[], "s024");                      // level 9 still object 4 name
TITLE_DATA(0x20BDC8, char[], "s023");                      // level 9 still object 3 name
TITLE_DATA(0x20BDDC, char[], "s022");                      // level 9 still object 2 name
TITLE_DATA(0x20BDEC, char[], "s021");                      // list 2 still object 1 name
TITLE_DATA(0x20BDFC, char[], "s020_s");                    // level 6 still object 22 name
TITLE_DATA(0x20BE04, char[], "s019_still");                // level 6 still object 21 name
TITLE_DATA(0x20BE10, char[], "s018_still_");               // level 6 still object 20 name
TITLE_DATA(0x20BE1C, char[], "s017");                      // level 6 still object 19 name
TITLE_DATA(0x20BE2C, char[], "s016");                      // level 6 still object 18 name
TITLE_DATA(0x20BE44, char[], "s015");                      // level 6 still object 17 name
TITLE_DATA(0x20BE4C, char[], "s014");                      // level 6 still object 16 name
TITLE_DATA(0x20BE64, char[], "s013");                      // level 6 still object 14 name
TITLE_DATA(0x20BE70, char[], "s012");                      // level 6 still object 13 name
TITLE_DATA(0x20BE84, char[], "s011");                      // level 6 still object 12 name
TITLE_DATA(0x20BE90, char[], "s010");                      // level 6 still object 11 name
TITLE_DATA(0x20BE9C, char[], "s009");                      // level 6 still object 10 name
TITLE_DATA(0x20BEA8, char[], "s008");                      // level 6 still object 9 name
TITLE_DATA(0x20BEB4, char[], "s006");                      // level 6 still object 7 name
TITLE_DATA(0x20BEC0, char[], "s005");                      // level 6 still object 6 name
TITLE_DATA(0x20BECC, char[], "s004");                      // level 6 still object 5 name
TITLE_DATA(0x20BED8, char[], "s003");                      // level 6 still object 4 name
TITLE_DATA(0x20BEF4, char[], "s001");                      // level 6 still object 1 name
TITLE_DATA(0x20CA50, char[], "sha");                       // character shadow name
TITLE_DATA(0x20CA54, f32, 0.01);                           // shadow size scale
TITLE_DATA(0x20FDA4, char[], "shadow camera");             // shadow camera name
TITLE_DATA(0x20FDB8, char[], "shadow light");              // shadow light name
TITLE_DATA(0x20FE78, f32, 0.0001);                         // least crossing
TITLE_DATA(0x21AD28, f32, 0.0);                            // billboard pitch offset
TITLE_DATA(0x21AECC, u8, 0);                               // no light data
TITLE_DATA(0x31CF7C, f32, 1.0);                            // default shadow setting
