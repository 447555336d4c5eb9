// What src/title/system reads.
#include "title/title_data.h"

TITLE_DATA(0x1FAA10, f32, 0.02);  // shared number 1FAA10
TITLE_DATA(0x1FAB1C, f32, 0.01);  // shared number 1FAB1C
TITLE_DATA(0x1FAB24, f32, 256.0);  // shared number 1FAB24
TITLE_DATA(0x1FAB28, f32, 1.3333334);  // shared number 1FAB28
TITLE_DATA(0x1FAB38, f32, 300.0);  // shared number 1FAB38
TITLE_DATA(0x1FABA8, f32, 200.0);  // shared number 1FABA8
TITLE_DATA(0x1FABB4, f32, 15);  // shared number 1FABB4
TITLE_DATA(0x1FABB8, f32, 100.0);  // shared number 1FABB8
TITLE_DATA(0x1FABBC, f32, 0.05);  // shared number 1FABBC
TITLE_DATA(0x1FABC0, f32, 150.0);  // shared number 1FABC0
TITLE_DATA(0x1FABCC, f32, 400.0);  // shared number 1FABCC
TITLE_DATA(0x1FABD0, f32, 50);  // shared number 1FABD0
TITLE_DATA(0x1FABD4, f32, 900.0);  // shared number 1FABD4
TITLE_DATA(0x1FABD8, f32, 300.0);  // shared number 1FABD8
TITLE_DATA(0x1FABE8, f32, -5.0);  // shared number 1FABE8
TITLE_DATA(0x1FABF0, f32, 30.0);  // shared number 1FABF0
TITLE_DATA(0x1FAC08, f32, 0.04);  // shared number 1FAC08
TITLE_DATA(0x1FAC10, f32, 50.0);  // shared number 1FAC10
TITLE_DATA(0x1FAC34, f32, 0.03);  // shared number 1FAC34
TITLE_DATA(0x1FAC3C, f32, 1.5);  // shared number 1FAC3C
TITLE_DATA(0x1FAC40, f32, 0.9);  // shared number 1FAC40
TITLE_DATA(0x1FAC54, f32, 60.0);  // shared number 1FAC54
TITLE_DATA(0x1FAC58, char[], "rb");  // shared name 1FAC58
TITLE_DATA(0x1FAC68, f32, 120.0);  // shared number 1FAC68
TITLE_DATA(0x1FAC70, f32, 70.0);  // shared number 1FAC70
TITLE_DATA(0x1FAD38, f32, 0.1);  // shared number 1FAD38
TITLE_DATA(0x1FAE08, char[], "s215");  // shared text 1FAE08
TITLE_DATA(0x1FAE78, f32, 15.0);  // shared number 1FAE78
TITLE_DATA(0x1FAE8C, char[], "stinger");  // shared name 1FAE8C
TITLE_DATA(0x1FAF28, f32, 0.6);  // shared number 1FAF28
TITLE_DATA(0x1FAF30, f32, 0.7);  // shared number 1FAF30
TITLE_DATA(0x1FAF34, f32, 200);  // shared number 1FAF34
TITLE_DATA(0x1FAFD4, f32, 240.0);  // shared number 1FAFD4
TITLE_DATA(0x1FAFDC, f32, 600.0);  // shared number 1FAFDC
TITLE_DATA(0x1FB020, f32, 176.0);  // shared number 1FB020
TITLE_DATA(0x1FB4D4, f32, 15.0);  // shared number 1FB4D4
TITLE_DATA(0x1FB4DC, f32, 1.2);  // shared number 1FB4DC
TITLE_DATA(0x1FB4E0, f32, 0.99);  // shared number 1FB4E0
TITLE_DATA(0x1FB4E4, f32, 0.2);  // shared number 1FB4E4
TITLE_DATA(0x1FB4E8, f32, 0.083333336);  // shared number 1FB4E8
TITLE_DATA(0x1FB4F0, f32, 0.95);  // shared number 1FB4F0
TITLE_DATA(0x1FB4F4, f32, 0.02);  // shared number 1FB4F4
TITLE_DATA(0x1FB4F8, f32, 33.0);  // shared number 1FB4F8
TITLE_DATA(0x1FB500, f32, 310.0);  // shared number 1FB500
TITLE_DATA(0x1FB564, f32, 260.0);  // shared number 1FB564
TITLE_DATA(0x1FB56C, f32, 0.33333334);  // shared number 1FB56C
TITLE_DATA(0x1FB574, f32, 360.0);  // shared number 1FB574
TITLE_DATA(0x1FB59C, f32, 0.9);  // shared number 1FB59C
TITLE_DATA(0x1FB5A0, f32, 1.2);  // shared number 1FB5A0
TITLE_DATA(0x1FB5AC, f32, 64.0);  // shared number 1FB5AC
TITLE_DATA(0x1FB5B0, f32, 16.0);  // shared number 1FB5B0
TITLE_DATA(0x1FB5C4, f32, 20.0);  // shared number 1FB5C4
TITLE_DATA(0x1FB5CC, f32, 35.0);  // shared number 1FB5CC
TITLE_DATA(0x1FB5D4, f32, 70.0);  // shared number 1FB5D4
TITLE_DATA(0x1FB5E8, f32, 144.0);  // shared number 1FB5E8
TITLE_DATA(0x1FB5F8, f32, 150.0);  // shared number 1FB5F8
TITLE_DATA(0x1FB600, f32, 64.0);  // shared number 1FB600
TITLE_DATA(0x1FB604, f32, 180.0);  // shared number 1FB604
TITLE_DATA(0x1FB608, f32, 0.6);  // shared number 1FB608
TITLE_DATA(0x1FB690, f32, 60.0);  // shared number 1FB690
TITLE_DATA(0x1FBA38, char[], "panel2.tex");  // shared 2 1FBA38
TITLE_DATA(0x1FBA58, char[], "panel1.tex");  // shared 1 1FBA58
TITLE_DATA(0x1FBC84, f32, 0.03);  // shared number 1FBC84
TITLE_DATA(0x1FBC88, f32, 30.0);  // shared number 1FBC88
TITLE_DATA(0x1FBE6C, f32, 10000.0);  // shared number 1FBE6C
TITLE_DATA(0x1FBE80, char[], ".");  // name separator
TITLE_DATA(0x1FC1D4, char[], "frame");  // shared name 1FC1D4
TITLE_DATA(0x1FC694, char[], "panel3.tex");  // shared text 1FC694
TITLE_DATA(0x1FC6B0, f32, 56.0);  // shared number 1FC6B0
TITLE_DATA(0x1FC6B4, f32, 64.0);  // shared number 1FC6B4
TITLE_DATA(0x1FC6B8, f32, 304.0);  // shared number 1FC6B8
TITLE_DATA(0x1FC6CC, char[], "r9a");  // shared name 1FC6CC
TITLE_DATA(0x1FC894, f32, 150.0);  // shared number 1FC894
TITLE_DATA(0x1FC8A8, f32, 0.15);  // shared number 1FC8A8
TITLE_DATA(0x1FC8B0, f32, 40.0);  // shared number 1FC8B0
TITLE_DATA(0x1FD06C, f32, 0.016666668);  // shared number 1FD06C
TITLE_DATA(0x200C60, char[], "grounds");  // hub entry room name
TITLE_DATA(0x200F88, f32, 400.0);  // shared number 200F88
TITLE_DATA(0x200F9C, f32, 15.0);  // shared number 200F9C
TITLE_DATA(0x200FA0, f32, 4.0);  // shared number 200FA0
TITLE_DATA(0x200FC4, f32, 450.0);  // shared number 200FC4
TITLE_DATA(0x201028, f32, 0.5);  // shared number 201028
TITLE_DATA(0x20102C, f32, 0.6);  // shared number 20102C
TITLE_DATA(0x201030, char[], "notebook");  // shared presentation model name 201030
TITLE_DATA(0x201134, f32, 0.85);  // shared number 201134
TITLE_DATA(0x201220, f32, 232.0);  // shared number 201220
TITLE_DATA(0x201224, f32, 296.0);  // shared number 201224
TITLE_DATA(0x201228, f32, 224.0);  // shared number 201228
TITLE_DATA(0x20122C, f32, 252.0);  // shared number 20122C
TITLE_DATA(0x201230, f32, 156.0);  // shared number 201230
TITLE_DATA(0x201234, f32, 312.0);  // shared number 201234
TITLE_DATA(0x201238, f32, 216.0);  // shared number 201238
TITLE_DATA(0x20123C, f32, 288.0);  // shared number 20123C
TITLE_DATA(0x201278, f32, 168.0);  // shared number 201278
TITLE_DATA(0x201280, f32, 248.0);  // shared number 201280
TITLE_DATA(0x201284, f32, 152.0);  // shared number 201284
TITLE_DATA(0x2012A0, f32, 136.0);  // shared number 2012A0
TITLE_DATA(0x2012A4, f32, 388.0);  // shared number 2012A4
TITLE_DATA(0x2012A8, f32, 292.0);  // shared number 2012A8
TITLE_DATA(0x2012AC, f32, 192.0);  // shared number 2012AC
TITLE_DATA(0x2012B0, f32, 90.0);  // shared number 2012B0
TITLE_DATA(0x2012E8, f32, 7.0);  // shared number 2012E8
TITLE_DATA(0x201308, f32, 130.0);  // shared number 201308
TITLE_DATA(0x2017E4, f32, -100.0);  // shared number 2017E4
TITLE_DATA(0x2017E8, f32, 4);  // shared number 2017E8
TITLE_DATA(0x201AC8, f32, 0.6);  // shared number 201AC8
TITLE_DATA(0x201B34, char[], "member 1");  // shared name 201B34
TITLE_DATA(0x201B48, char[], "lower level");  // sub level root name
TITLE_DATA(0x201B58, char[], "upper level");  // level root name
TITLE_DATA(0x201BA8, char[], "spark");  // shared text 201BA8
TITLE_DATA(0x2037E0, f32, 0.6);  // shared number 2037E0
TITLE_DATA(0x203D58, f32, 0.70710677);  // shared number 203D58
TITLE_DATA(0x203F2C, char[], "cut");  // cutting spell name
TITLE_DATA(0x203F38, char[], "fire");  // fire spell name
TITLE_DATA(0x203F44, char[], "knock");  // knock back spell name
TITLE_DATA(0x203FA0, char[], "light");  // light spell name
TITLE_DATA(0x2043B4, f32, 0.5);  // shared number 2043B4
TITLE_DATA(0x204400, f32, 2500.0);  // shared number 204400
TITLE_DATA(0x204480, f32, 10000.0);  // shared number 204480
TITLE_DATA(0x20448C, char[], "stand");  // stand suffix
TITLE_DATA(0x204530, f32, 4000.0);  // shared number 204530
TITLE_DATA(0x20458C, f32, 0.8);  // shared number 20458C
TITLE_DATA(0x2047CC, f32, 62.0);  // shared number 2047CC
TITLE_DATA(0x2047D8, f32, 14.0);  // shared number 2047D8
TITLE_DATA(0x2047E0, f32, 3.5);  // shared number 2047E0
TITLE_DATA(0x204898, f32, 0.05);  // shared number 204898
TITLE_DATA(0x204930, char[], "h1");  // strike suffix
TITLE_DATA(0x204A38, f32, 0.3);  // shared number 204A38
TITLE_DATA(0x204A4C, f32, -0.70710677);  // shared number 204A4C
TITLE_DATA(0x204A50, f32, 0.70710677);  // shared number 204A50
TITLE_DATA(0x204AB8, f32, 15.0);  // shared number 204AB8
TITLE_DATA(0x204C90, char[], "sparkle");  // effect suffix
TITLE_DATA(0x204E18, char[], "recover");  // recover suffix
TITLE_DATA(0x204E58, f32, 800.0);  // shared number 204E58
TITLE_DATA(0x204E60, f32, 0.16666667);  // shared number 204E60
TITLE_DATA(0x204E88, f32, 340.0);  // shared number 204E88
TITLE_DATA(0x204F28, f64, 0.5);  // shared number 204F28
TITLE_DATA(0x204F90, char[], "adopted");  // shared property 204F90
TITLE_DATA(0x204F9C, f32, 0.025);  // shared number 204F9C
TITLE_DATA(0x204FA0, f64, 0.5);  // shared number 204FA0
TITLE_DATA(0x204FA8, f32, 80.0);  // shared number 204FA8
TITLE_DATA(0x204FAC, f32, 2.5);  // shared number 204FAC
TITLE_DATA(0x205008, f32, -0.2);  // shared number 205008
TITLE_DATA(0x205010, f32, 25.0);  // shared number 205010
TITLE_DATA(0x205018, f32, 1000.0);  // shared number 205018
TITLE_DATA(0x20501C, f32, 0.5235988);  // shared number 20501C
TITLE_DATA(0x205020, f32, -20.0);  // shared number 205020
TITLE_DATA(0x205070, f32, -0.1);  // shared number 205070
TITLE_DATA(0x205084, char[], "part9");  // shared name 205084
TITLE_DATA(0x2050A4, f32, 0.7853982);  // shared number 2050A4
TITLE_DATA(0x205464, f32, 0.15);  // shared number 205464
TITLE_DATA(0x205480, f32, 0.001);  // shared number 205480
TITLE_DATA(0x205484, f32, 0.2);  // shared number 205484
TITLE_DATA(0x205494, f32, 1.2);  // shared number 205494
TITLE_DATA(0x205594, f32, 0.05);  // shared number 205594
TITLE_DATA(0x2055E8, char[], "h2");  // lunge suffix
TITLE_DATA(0x205694, f32, 30.0);  // shared number 205694
TITLE_DATA(0x205698, f32, 40.0);  // shared number 205698
TITLE_DATA(0x20569C, f32, 35.0);  // shared number 20569C
TITLE_DATA(0x2056A0, char[], "body");  // body volume name
TITLE_DATA(0x205744, char[], "up");  // take up suffix
TITLE_DATA(0x2057A4, char[], "ferry");  // ferry name
TITLE_DATA(0x2058D8, f32, 1.2);  // shared number 2058D8
TITLE_DATA(0x2058FC, f32, 0.6);  // shared number 2058FC
TITLE_DATA(0x20591C, char[], "gate");  // shared text 20591C
TITLE_DATA(0x2059E4, char[], "prize 6");  // shared text 2059E4
TITLE_DATA(0x205B40, f32, 250000.0);  // shared number 205B40
TITLE_DATA(0x205B4C, f32, 60.0);  // shared number 205B4C
TITLE_DATA(0x205B50, f32, -0.7);  // shared number 205B50
TITLE_DATA(0x205B58, f32, -10.0);  // shared number 205B58
TITLE_DATA(0x205B5C, f32, 0.999);  // shared number 205B5C
TITLE_DATA(0x205BB8, char[], "slope3");  // shared name 205BB8
TITLE_DATA(0x205D18, char[], "hero room 2");  // shared text 205D18
TITLE_DATA(0x205D28, char[], "quiet room");  // shared name 205D28
TITLE_DATA(0x2060A0, f32, 3.5);  // shared number 2060A0
TITLE_DATA(0x20626C, f32, 150.0);  // shared number 20626C
TITLE_DATA(0x206384, f32, 24.0);  // shared number 206384
TITLE_DATA(0x2063A0, f32, 800.0);  // shared number 2063A0
TITLE_DATA(0x206780, f32, -300.0);  // shared number 206780
TITLE_DATA(0x2067E8, f32, 9.0);  // shared number 2067E8
TITLE_DATA(0x206884, f32, 500.0);  // shared number 206884
TITLE_DATA(0x206D5C, f32, 150.0);  // shared number 206D5C
TITLE_DATA(0x20702C, char[], "extra 2");  // extra 2 suffix
TITLE_DATA(0x207034, char[], "extra 1");  // extra 1 suffix
TITLE_DATA(0x20705C, char[], "h3");  // lunge 2 suffix
TITLE_DATA(0x2072E0, f32, 4.712389);  // shared number 2072E0
TITLE_DATA(0x207314, f32, 600.0);  // shared number 207314
TITLE_DATA(0x207DB4, char[], "scene");  // shared name 207DB4
TITLE_DATA(0x2087E4, char[], "part2");  // shared name 2087E4
TITLE_DATA(0x2087F0, char[], "headband");  // shared text 2087F0
TITLE_DATA(0x208AA4, char[], "l28_2");  // shared name 208AA4
TITLE_DATA(0x208AE0, char[], "carrier");  // shared name 208AE0
TITLE_DATA(0x209B40, f32, 30.0);  // shared number 209B40
TITLE_DATA(0x209FD4, f32, 4000000.0);  // shared number 209FD4
TITLE_DATA(0x20A05C, f32, 10.0);  // shared number 20A05C
TITLE_DATA(0x20A208, char[], "l28");  // shared name 20A208
TITLE_DATA(0x20A244, f32, 8.0);  // shared number 20A244
TITLE_DATA(0x20A250, f32, 200.0);  // shared number 20A250
TITLE_DATA(0x20A334, char[], "duel");  // shared name 20A334
TITLE_DATA(0x20A3EC, char[], "glow");  // glow class name
TITLE_DATA(0x20A980, f32, 31.0);  // shared number 20A980
TITLE_DATA(0x20A984, f32, 0.005);  // shared number 20A984
TITLE_DATA(0x20BF08, f32, 0.00990099);  // card score share
TITLE_DATA(0x20C430, f64, 6.283185307179586);  // full turn f64
TITLE_DATA(0x20D404, f32, 0.000030518509);  // shared number 20D404
TITLE_DATA(0x20F1D8, f32, 0.001953125);  // shared number 20F1D8
TITLE_DATA(0x20F498, char[], "frame");  // profile root name
TITLE_DATA(0x20FE80, f32, 0.0019607844);  // shared number 20FE80
TITLE_DATA(0x20FE88, f32, 0.0041666669);  // shared number 20FE88
TITLE_DATA(0x21B7B8, u32, 30);  // ticks per second
TITLE_DATA(0x21B7BC, f32, 0.016666668);  // frame duration
