// What src/title/script/commands reads.
#include "title/title_data.h"

TITLE_DATA(0x4C848, u32[4], {0x4C824, 0x4C82C, 0x4C834, 0x4C83C});  // count start cases

TITLE_DATA(0x201AD0, char[], ">");                        // greater operator
TITLE_DATA(0x201AD4, char[], ">=");                       // not less operator
TITLE_DATA(0x201AD8, char[], "!=");                       // not equal operator
TITLE_DATA(0x201ADC, char[], "==");                       // equal operator
TITLE_DATA(0x201AE0, char[], "<=");                       // not greater operator
TITLE_DATA(0x201AE4, char[], "<");                        // less operator
TITLE_DATA(0x201AE8, char[], "%f");                       // debug number format
TITLE_DATA(0x201AF4, char[], "gate of level 16");         // level 16 spared name
TITLE_DATA(0x201B08, char[], "group");                    // group name
TITLE_DATA(0x201B10, char[], "member 4");                 // group member 4 name
TITLE_DATA(0x201B1C, char[], "member 3");                 // group member 3 name
TITLE_DATA(0x201B28, char[], "member 2");                 // group member 2 name
TITLE_DATA(0x201B40, char[], ".lev");                     // level name suffix
TITLE_DATA(0x201B68, char[], "hand");                     // carry node name
TITLE_DATA(0x201B70, f32, 25);                            // carry end frame
TITLE_DATA(0x201B74, char[], "hand over");                // hand over model name
TITLE_DATA(0x201B80, char[], "prop");                     // carried prop suffix
TITLE_DATA(0x201B8C, char[], "steam of levels");          // spared emitter name
TITLE_DATA(0x201BA0, char[], "start");                    // intro script name: the start-up script
TITLE_DATA(0x201BB0, char[], "RoomVolumeEnable");         // room volume enable command
TITLE_DATA(0x201BCC, char[], "CardGetOwned");             // card get owned command
TITLE_DATA(0x201BDC, char[], "DoorWaitOpen");             // door wait open command
TITLE_DATA(0x201BEC, char[], "CaptionSetHoldLanguage");   // caption set hold language command
TITLE_DATA(0x201C08, char[], "RoomVolumeAdd");            // room volume add command
TITLE_DATA(0x201C20, char[], "CaptionSetSpeedLanguage");  // caption set speed language command
TITLE_DATA(0x201C3C, char[], "State63");                  // behaviour state 63 command
TITLE_DATA(0x201C4C, char[], "CaptionSetHold");           // caption set hold command
TITLE_DATA(0x201C5C, char[], "CaptionSetSpeed");          // caption set speed command
TITLE_DATA(0x201C6C, char[], "ItemNotice");               // item notice wait command
TITLE_DATA(0x201C78, char[], "RoomObjects");              // room objects notify command
TITLE_DATA(0x201C84, char[], "CueSetLevels");             // music cue set levels command
TITLE_DATA(0x201C94, char[], "FramePlace");               // frame place command
TITLE_DATA(0x201CAC, char[], "Followed");                 // followed object restart command
TITLE_DATA(0x201CB8, char[], "MotionRemove");             // motion remove command
TITLE_DATA(0x201CC8, char[], "LevelValueGet");            // level value get command
TITLE_DATA(0x201CD8, char[], "CollectWizardCardPack");    // card pack collect command
TITLE_DATA(0x201CF0, char[], "AnimatedCharacter");        // animated character queue command
TITLE_DATA(0x201D04, char[], "CutsceneSelect");           // cutscene select command
TITLE_DATA(0x201D14, char[], "SelectWithProps");          // cutscene select with props command
TITLE_DATA(0x201D24, char[], "CameraSetFocusTiming");     // camera set focus timing command
TITLE_DATA(0x201D44, char[], "CameraGoalSet");            // camera goal set command
TITLE_DATA(0x201D54, char[], "CameraGoalSwitch");         // camera goal switch command
TITLE_DATA(0x201D68, char[], "BorrowedObjectsRun");       // borrowed objects run command
TITLE_DATA(0x201D80, char[], "CuesSuspend");              // music cues suspend command
TITLE_DATA(0x201D90, char[], "LightPresetSelect");        // light preset select command
TITLE_DATA(0x201DB0, char[], "Animation2");               // hero play animation 2 command
TITLE_DATA(0x201DBC, char[], "SetPieceWait");             // set piece wait command
TITLE_DATA(0x201DCC, char[], "TimedMove");                // timed move start command
TITLE_DATA(0x201DD8, char[], "State66");                  // behaviour state 66 command
TITLE_DATA(0x201DE4, char[], "HeroCastSpell1");           // hero cast spell 1 command
TITLE_DATA(0x201DF8, char[], "SceneLightAdd");            // scene light add command
TITLE_DATA(0x201E10, char[], "TimedSoundsStart");         // timed sounds start command
TITLE_DATA(0x201E24, char[], "SlotObject");               // slot object show command
TITLE_DATA(0x201E30, char[], "MusicCueSet");              // music cue set command
TITLE_DATA(0x201E40, char[], "MusicCueSwitch");           // music cue switch command
TITLE_DATA(0x201E50, char[], "FocusSetQuickRebuild");     // focus set quick rebuild command
TITLE_DATA(0x201E70, char[], "State65");                  // behaviour state 65 command
TITLE_DATA(0x201E80, char[], "ObjectFile");               // object file under room command
TITLE_DATA(0x201E8C, char[], "ObjectLightRelease");       // object light release command
TITLE_DATA(0x201EA0, char[], "ObjectLightStartOn");       // object light start on command
TITLE_DATA(0x201EB8, char[], "ObjectLightStart");         // object light start command
TITLE_DATA(0x201ECC, char[], "FieldOfView");              // camera set field of view command
TITLE_DATA(0x201ED8, char[], "CollectiblesExtendPages");  // collectibles extend pages command
TITLE_DATA(0x201EF4, char[], "CardPresent");              // card present command
TITLE_DATA(0x201F04, char[], "CameraRowSetMinimum");      // camera row set minimum command
TITLE_DATA(0x201F1C, char[], "SetKeepDistance");          // camera row set keep distance command
TITLE_DATA(0x201F2C, char[], "CaptionPageOpen");          // caption page open command
TITLE_DATA(0x201F44, char[], "ContentUnload");            // level content unload command
TITLE_DATA(0x201F54, char[], "LevelContent");             // level content load command
TITLE_DATA(0x201F64, char[], "SoundFadeStart");           // sound fade start command
TITLE_DATA(0x201F78, char[], "TrackedIdGet");             // tracked id get command
TITLE_DATA(0x201F94, char[], "EffectsRemove");            // zone effects remove command
TITLE_DATA(0x201FA4, char[], "ZoneEffectsAdd");           // zone effects add command
TITLE_DATA(0x201FB8, char[], "FadeOut");                  // screen fade out command
TITLE_DATA(0x201FC0, char[], "FadeIn");                   // screen fade in command
TITLE_DATA(0x201FC8, char[], "TrackedIdSet");             // tracked id set command
TITLE_DATA(0x201FE4, char[], "TrackedIdAdd");             // tracked id add command
TITLE_DATA(0x201FF8, char[], "MotionSetObject");          // motion set object offset command
TITLE_DATA(0x202008, char[], "ObjectStatusWait");         // object status wait command
TITLE_DATA(0x20201C, char[], "State64");                  // behaviour state 64 command
TITLE_DATA(0x202030, char[], "SequenceRun");              // staged sequence run command
TITLE_DATA(0x20203C, char[], "EffectFireAtPoint");        // effect fire at point command
TITLE_DATA(0x20205C, char[], "EffectFireAtObject");       // effect fire at object command
TITLE_DATA(0x202078, char[], "LookOverride");             // camera look override command
TITLE_DATA(0x202088, char[], "DebugNumber");              // debug number command
TITLE_DATA(0x2020A0, char[], "ObjectSwitchFaded");        // object switch faded command
TITLE_DATA(0x2020B4, char[], "ViewFadeSwitch");           // view fade switch command
TITLE_DATA(0x2020C4, char[], "CameraShowBoard");          // camera show board command
TITLE_DATA(0x2020D4, char[], "BoardSeat");                // board seat hero command
TITLE_DATA(0x2020E0, char[], "BoardMarkSquare");          // board mark square command
TITLE_DATA(0x2020F0, char[], "LevelChangeToSaved");       // level change to saved command
TITLE_DATA(0x202104, char[], "HealthHudShow");            // health hud show command
TITLE_DATA(0x202114, char[], "SavePointGet");             // save point get command
TITLE_DATA(0x202124, char[], "SavePointSet");             // save point set command
TITLE_DATA(0x202134, char[], "GetResumed");               // game get resumed command
TITLE_DATA(0x202140, char[], "InventoryRemove");          // inventory remove command
TITLE_DATA(0x202150, char[], "ProgressWordSet");          // progress word set command
TITLE_DATA(0x202168, char[], "CameraSetFollowTarget");    // camera set follow target command
TITLE_DATA(0x202180, char[], "Pick");                     // random get between command
TITLE_DATA(0x202188, char[], "ObjectSetFocusable");       // object set focusable command
TITLE_DATA(0x20219C, char[], "CounterReward");            // counter reward command
TITLE_DATA(0x2021B8, char[], "ObjectSetShown");           // object set shown command
TITLE_DATA(0x2021CC, char[], "CounterGet");               // counter get command
TITLE_DATA(0x2021DC, char[], "ObjectLendToRoom");         // object lend to room command
TITLE_DATA(0x2021F0, char[], "CutsceneEnd");              // cutscene wait end command
TITLE_DATA(0x2021FC, char[], "CounterRunEnd");            // counter run end command
TITLE_DATA(0x202210, char[], "CounterRunStart");          // counter run start command
TITLE_DATA(0x202224, char[], "CounterRunGet");            // counter run get command
TITLE_DATA(0x202238, char[], "BoardLayOut");              // board lay out command
TITLE_DATA(0x20224C, char[], "BoardReset");               // board reset command
TITLE_DATA(0x202260, char[], "FocusSetSightTest");        // focus set sight test command
TITLE_DATA(0x20227C, char[], "PartsUnregister");          // named parts unregister command
TITLE_DATA(0x202290, char[], "NamedPartsRegister");       // named parts register command
TITLE_DATA(0x2022A4, char[], "CameraSetFreeze");          // camera set freeze command
TITLE_DATA(0x2022B4, char[], "SpellsGiveStarting");       // spells give starting command
TITLE_DATA(0x2022CC, char[], "LevelVariantApply");        // level variant apply command
TITLE_DATA(0x2022E4, char[], "CollectiblesScreen");       // collectibles screen wait command
TITLE_DATA(0x2022F8, char[], "GetEnough");                // beans get enough command
TITLE_DATA(0x202304, char[], "Rest");                     // behaviour state 0 command
TITLE_DATA(0x202310, char[], "SoundingObject");           // sounding object start command
TITLE_DATA(0x202320, char[], "State61");                  // behaviour state 61 command
TITLE_DATA(0x202330, char[], "ItemBuy");                  // item buy command
TITLE_DATA(0x202344, char[], "State59");                  // behaviour state 59 command
TITLE_DATA(0x202358, char[], "State58");                  // behaviour state 58 command
TITLE_DATA(0x20236C, char[], "QuestItem");                // quest item find command
TITLE_DATA(0x202378, char[], "State60");                  // behaviour state 60 command
TITLE_DATA(0x202388, char[], "SlotObjectReset");          // slot object reset command
TITLE_DATA(0x20239C, char[], "RoomItemsPair");            // room items pair command
TITLE_DATA(0x2023B0, char[], "RoomItemsBind");            // room items bind command
TITLE_DATA(0x2023C4, char[], "Collectibles");             // collectibles screen open command
TITLE_DATA(0x2023D4, char[], "CameraResetTrails");        // camera reset trails command
TITLE_DATA(0x2023EC, char[], "CameraSetTrail");           // camera set trail command
TITLE_DATA(0x202404, char[], "IconMeterStart");           // icon meter start command
TITLE_DATA(0x202418, char[], "Ignored255");               // ignored 255 command
TITLE_DATA(0x20242C, char[], "SetHeightFactor");          // focus set height factor command
TITLE_DATA(0x202440, char[], "FocusSetHeightTest");       // focus set height test command
TITLE_DATA(0x202458, char[], "State53");                  // behaviour state 53 command
TITLE_DATA(0x202468, char[], "FollowedObject");           // followed object stop command
TITLE_DATA(0x202478, char[], "SpriteLightRemove");        // sprite light remove command
TITLE_DATA(0x202494, char[], "SpriteLightAdd");           // sprite light add command
TITLE_DATA(0x2024AC, char[], "SpriteShow");               // sprite show command
TITLE_DATA(0x2024C0, char[], "SpriteHide");               // sprite hide command
TITLE_DATA(0x2024D0, char[], "CameraSetFocus");           // camera set focus trail command
TITLE_DATA(0x2024E0, char[], "SpritesSetSpeed");          // sprites set speed command
TITLE_DATA(0x202500, char[], "State51");                  // behaviour state 51 command
TITLE_DATA(0x202510, char[], "Creature");                 // creature release command
TITLE_DATA(0x20251C, char[], "EffectPartStart");          // effect part start command
TITLE_DATA(0x202534, char[], "CameraRowSetRadius");       // camera row set radius command
TITLE_DATA(0x202548, char[], "CameraRowSetTarget");       // camera row set target command
TITLE_DATA(0x20255C, char[], "CameraRowEnable");          // camera row enable command
TITLE_DATA(0x20256C, char[], "TaskPanel");                // task panel show command
TITLE_DATA(0x202578, char[], "FollowCameraSnap");         // follow camera snap command
TITLE_DATA(0x202590, char[], "TasksRetire");              // tasks retire command
TITLE_DATA(0x20259C, char[], "State48");                  // behaviour state 48 command
TITLE_DATA(0x2025A8, char[], "SetObject");                // room set object command
TITLE_DATA(0x2025B4, char[], "BoxListAdd");               // box list add command
TITLE_DATA(0x2025C0, char[], "ObjectTimed");              // object timed motion add command
TITLE_DATA(0x2025CC, char[], "CameraSetProfile");         // camera set profile command
TITLE_DATA(0x2025E0, char[], "AwardPageStep");            // award page step command
TITLE_DATA(0x2025F4, char[], "SetZoom");                  // camera set zoom command
TITLE_DATA(0x2025FC, char[], "NavGridAddBox");            // nav grid add box command
TITLE_DATA(0x20260C, char[], "MusicStop");                // music stop command
TITLE_DATA(0x202618, char[], "MusicPlay");                // music play once command
TITLE_DATA(0x202624, char[], "MusicVia");                 // music switch through command
TITLE_DATA(0x202630, char[], "MusicSwitch");              // music switch command
TITLE_DATA(0x20263C, char[], "MusicAddSample");           // music add sample command
TITLE_DATA(0x20264C, char[], "MusicAddStream");           // music add stream command
TITLE_DATA(0x20265C, char[], "ItemNameListAdd");          // item name list add command
TITLE_DATA(0x20266C, char[], "MoversReset");              // movers reset command
TITLE_DATA(0x202680, char[], "ObjectCarry");              // object glance set mode 3 command
TITLE_DATA(0x20268C, char[], "Carry");                    // object glance start command
TITLE_DATA(0x202694, char[], "AnimationEnd");             // subframe animation end command
TITLE_DATA(0x2026A4, char[], "CharacterHold");            // character hold command
TITLE_DATA(0x2026B4, char[], "ScenerySwitchRequest");     // scenery switch request command
TITLE_DATA(0x2026CC, char[], "ScenerySwitchAdd");         // scenery switch add command
TITLE_DATA(0x2026E0, char[], "State42");                  // behaviour state 42 command
TITLE_DATA(0x2026F0, char[], "HeroList4");                // hero list 4 add command
TITLE_DATA(0x2026FC, char[], "HeroList3Add");             // hero list 3 add command
TITLE_DATA(0x20270C, char[], "HeroResume");               // hero resume command
TITLE_DATA(0x20271C, char[], "HeroHold");                 // hero hold command
TITLE_DATA(0x202728, char[], "CameraSideStop");           // camera side stop command
TITLE_DATA(0x202738, char[], "CameraSide");               // camera side start room command
TITLE_DATA(0x202744, char[], "CameraSideEnd");            // camera side end command
TITLE_DATA(0x202754, char[], "CameraSideStart");          // camera side start command
TITLE_DATA(0x202768, char[], "CharacterWalkOn");          // character walk on command
TITLE_DATA(0x202780, char[], "CollectWizardCard");        // card collect command
TITLE_DATA(0x202794, char[], "CutsceneIgnore");           // cutscene ignore command
TITLE_DATA(0x2027A4, char[], "StartCutScene");            // cutscene start command
TITLE_DATA(0x2027B4, char[], "HeroKnockDown");            // hero knock down command
TITLE_DATA(0x2027C4, char[], "Ignored199");               // ignored 199 command
TITLE_DATA(0x2027D4, char[], "Ignored198");               // ignored 198 command
TITLE_DATA(0x2027E4, char[], "NamedLightGet");            // named light get command
TITLE_DATA(0x2027F8, char[], "CounterMarkChanged");       // counter mark changed command
TITLE_DATA(0x20280C, char[], "CounterShowChange");        // counter show change command
TITLE_DATA(0x202820, char[], "CounterSubtract");          // counter subtract command
TITLE_DATA(0x202834, char[], "CounterAdd");               // counter add command
TITLE_DATA(0x202844, char[], "State41");                  // behaviour state 41 command
TITLE_DATA(0x202850, char[], "HeroList2");                // hero list 2 add command
TITLE_DATA(0x20285C, char[], "AddPair");                  // hero list 2 add pair command
TITLE_DATA(0x202864, char[], "HeroList1");                // hero list 1 add command
TITLE_DATA(0x202870, char[], "SetTaskComplete");          // task complete command
TITLE_DATA(0x202880, char[], "AddTask");                  // task add command
TITLE_DATA(0x202888, char[], "AwardPageClose");           // award page close command
TITLE_DATA(0x202898, char[], "AwardPageOpen");            // award page open command
TITLE_DATA(0x2028B0, char[], "CollectiblesStateEnter");   // collectibles state enter command
TITLE_DATA(0x2028CC, char[], "SetRunning");               // character set running command
TITLE_DATA(0x2028D8, char[], "CharacterAllow");           // character allow idling command
TITLE_DATA(0x2028E8, char[], "State39");                  // behaviour state 39 command
TITLE_DATA(0x2028F8, char[], "Parameters179");            // flight set pitch limits command
TITLE_DATA(0x202908, char[], "Parameters178");            // flight set yaw limits command
TITLE_DATA(0x202918, char[], "PlaceObjects");             // flight course place objects command
TITLE_DATA(0x202928, char[], "FlightSetMode");            // flight set mode speed command
TITLE_DATA(0x202938, char[], "EffectStop");               // flight effect stop command
TITLE_DATA(0x202944, char[], "FlightReset");              // flight reset defaults command
TITLE_DATA(0x202950, char[], "EffectEnd");                // flight effect end command
TITLE_DATA(0x20295C, char[], "PanelTime");                // flight set panel time command
TITLE_DATA(0x202968, char[], "SetDifficulty");            // flight set difficulty command
TITLE_DATA(0x202978, char[], "FlightCourse");             // flight course append command
TITLE_DATA(0x202988, char[], "FlightSetBonusHits");       // flight set bonus hits command
TITLE_DATA(0x20299C, char[], "SetParameter168");          // flight set parameter 168 command
TITLE_DATA(0x2029AC, char[], "SetParameter167");          // flight set parameter 167 command
TITLE_DATA(0x2029BC, char[], "SetParameter166");          // flight set parameter 166 command
TITLE_DATA(0x2029CC, char[], "SetParameter165");          // flight set parameter 165 command
TITLE_DATA(0x2029DC, char[], "FlightRestart");            // flight restart command
TITLE_DATA(0x2029EC, char[], "SetHeroMode");              // flight set free flight command
TITLE_DATA(0x2029F8, char[], "HoopScale");                // flight set hoop scale command
TITLE_DATA(0x202A04, char[], "FlightSet");                // flight set speeds command
TITLE_DATA(0x202A10, char[], "FlightSetParameters");      // flight set swarm speeds command
TITLE_DATA(0x202A24, char[], "SetParameters");            // flight set guide ranges command
TITLE_DATA(0x202A34, char[], "CourseEnd");                // flight course end command
TITLE_DATA(0x202A40, char[], "FlightCourse3");            // flight course 3 set up command
TITLE_DATA(0x202A50, char[], "CourseTearDown");           // flight course tear down command
TITLE_DATA(0x202A60, char[], "FlightCourse2SetUp");       // flight course 2 set up command
TITLE_DATA(0x202A74, char[], "FlightCourse1");            // flight course 1 set up command
TITLE_DATA(0x202A84, char[], "HoopCourseStart");          // flight hoop course start command
TITLE_DATA(0x202A94, char[], "FlightGatesShow");          // flight gates show command
TITLE_DATA(0x202AA4, char[], "FlightCourse4");            // flight course 4 set up command
TITLE_DATA(0x202AB4, char[], "NoBoost");                  // flight disable boost command
TITLE_DATA(0x202AC0, char[], "IgnoreValue");              // flight ignore value command
TITLE_DATA(0x202ACC, char[], "FlightGetScore");           // flight get score command
TITLE_DATA(0x202ADC, char[], "FlightGetValue147");        // flight get value 147 command
TITLE_DATA(0x202AF0, char[], "AlignToHero");              // flight align to hero command
TITLE_DATA(0x202AFC, char[], "FlightEnd");                // flight end command
TITLE_DATA(0x202B08, char[], "FlightStart");              // flight start command
TITLE_DATA(0x202B14, char[], "CollectInventoryItem");     // item collect command
TITLE_DATA(0x202B2C, char[], "ItemTake");                 // item take command
TITLE_DATA(0x202B40, char[], "ItemGetOwned");             // item get owned command
TITLE_DATA(0x202B50, char[], "EffectFireAtHero");         // effect fire at hero command
TITLE_DATA(0x202B64, char[], "EffectSend4");              // effect send 4 command
TITLE_DATA(0x202B78, char[], "EffectSend3");              // effect send 3 command
TITLE_DATA(0x202B90, char[], "EffectSend2");              // effect send 2 command
TITLE_DATA(0x202BA4, char[], "EffectSend1");              // effect send 1 command
TITLE_DATA(0x202BB8, char[], "State40");                  // behaviour state 40 command
TITLE_DATA(0x202BCC, char[], "ChaseCheckArrival");        // chase check arrival command
TITLE_DATA(0x202BE4, char[], "ChaseStart");               // chase start command
TITLE_DATA(0x202BF8, char[], "PatrolAlertAtHero");        // patrol alert at hero command
TITLE_DATA(0x202C14, char[], "PatrolCheckArrival");       // patrol check arrival command
TITLE_DATA(0x202C28, char[], "PatrolSetFacing");          // patrol set facing command
TITLE_DATA(0x202C3C, char[], "PatrolStart");              // patrol start command
TITLE_DATA(0x202C4C, char[], "Patrol");                   // behaviour state 38 command
TITLE_DATA(0x202C58, char[], "DoorClose");                // door close command
TITLE_DATA(0x202C64, char[], "DoorOpen");                 // door open command
TITLE_DATA(0x202C70, char[], "LockDoor");                 // door lock command
TITLE_DATA(0x202C7C, char[], "CreatureReact");            // creature react command
TITLE_DATA(0x202C8C, char[], "CharacterGo");              // character go command
TITLE_DATA(0x202CA0, char[], "CharacterPlaceOnPath");     // character place on path command
TITLE_DATA(0x202CBC, char[], "CharacterPlaceFacing");     // character place facing hero command
TITLE_DATA(0x202CD4, char[], "PathStop");                 // character set path stop command
TITLE_DATA(0x202CE8, char[], "State36");                  // behaviour state 36 command
TITLE_DATA(0x202CF4, char[], "State56");                  // behaviour state 56 command
TITLE_DATA(0x202D00, char[], "State35");                  // behaviour state 35 command
TITLE_DATA(0x202D10, char[], "ModelFree");                // model release command
TITLE_DATA(0x202D1C, char[], "ModelLoad");                // model load command
TITLE_DATA(0x202D28, char[], "State34");                  // behaviour state 34 command
TITLE_DATA(0x202D34, char[], "LightSwitch");              // named light switch command
TITLE_DATA(0x202D44, char[], "HeroList3AddLit");          // hero list 3 add lit command
TITLE_DATA(0x202D58, char[], "NamedLightAdd");            // named light add command
TITLE_DATA(0x202D6C, char[], "EncounterSetPartner");      // encounter set partner command
TITLE_DATA(0x202D8C, char[], "EncounterSetState16");      // encounter set state 16 command
TITLE_DATA(0x202DA0, char[], "State52");                  // behaviour state 52 command
TITLE_DATA(0x202DB0, char[], "State47");                  // behaviour state 47 command
TITLE_DATA(0x202DC8, char[], "State50");                  // behaviour state 50 command
TITLE_DATA(0x202DDC, char[], "State46");                  // behaviour state 46 command
TITLE_DATA(0x202DF0, char[], "State44");                  // behaviour state 44 command
TITLE_DATA(0x202E00, char[], "CharacterAddCandidate");    // character add candidate command
TITLE_DATA(0x202E18, char[], "ObjectDismiss");            // object dismiss command
TITLE_DATA(0x202E28, char[], "PropHandOver");             // prop hand over command
TITLE_DATA(0x202E38, char[], "State43Place");             // behaviour state 43 position command
TITLE_DATA(0x202E4C, char[], "State43Face");              // behaviour state 43 facing command
TITLE_DATA(0x202E58, char[], "ObjectSetFlag228");         // object set flag 228 command
TITLE_DATA(0x202E6C, char[], "State54");                  // behaviour state 54 command
TITLE_DATA(0x202E7C, char[], "LedgeSetTest");             // ledge set test command
TITLE_DATA(0x202E8C, char[], "Footstep");                 // footstep play command
TITLE_DATA(0x202E98, char[], "State32");                  // behaviour state 32 command
TITLE_DATA(0x202EA8, char[], "State31");                  // behaviour state 31 command
TITLE_DATA(0x202EB4, char[], "Ignored92");                // ignored 92 command
TITLE_DATA(0x202EC4, char[], "State30");                  // behaviour state 30 command
TITLE_DATA(0x202ED4, char[], "State29");                  // behaviour state 29 command
TITLE_DATA(0x202EE8, char[], "State28");                  // behaviour state 28 command
TITLE_DATA(0x202EF4, char[], "SubframeAttachToNode");     // subframe attach to node command
TITLE_DATA(0x202F0C, char[], "State25");                  // behaviour state 25 command
TITLE_DATA(0x202F1C, char[], "Ignored86");                // ignored 86 command
TITLE_DATA(0x202F2C, char[], "FollowCameraPlace");        // follow camera place command
TITLE_DATA(0x202F40, char[], "ObjectMoveToRoom");         // object move to room command
TITLE_DATA(0x202F54, char[], "State27");                  // behaviour state 27 command
TITLE_DATA(0x202F60, char[], "Unlock");                   // context action unlock command
TITLE_DATA(0x202F6C, char[], "ContextActionSet");         // context action set command
TITLE_DATA(0x202F80, char[], "End");                      // program end command
TITLE_DATA(0x202F88, char[], "Resources");                // object resources wait command
TITLE_DATA(0x202F94, char[], "ModelSetLightMask");        // model set light mask command
TITLE_DATA(0x202FA8, char[], "EmitterStop");              // emitter stop command
TITLE_DATA(0x202FB4, char[], "EmitterPrerun");            // emitter prerun command
TITLE_DATA(0x202FC8, char[], "RoomWaitReady");            // room wait ready command
TITLE_DATA(0x202FD8, char[], "RoomsOff");                 // rooms deactivate all command
TITLE_DATA(0x202FE4, char[], "Deactivate");               // room deactivate command
TITLE_DATA(0x202FF0, char[], "Activate");                 // room activate command
TITLE_DATA(0x202FFC, char[], "ValueClear");               // value clear command
TITLE_DATA(0x203008, char[], "Ignored69");                // ignored 69 command
TITLE_DATA(0x203014, char[], "CameraShake");              // camera shake command
TITLE_DATA(0x203020, char[], "ShadowsRefresh");           // shadows refresh command
TITLE_DATA(0x203030, char[], "ShadowConfigure");          // shadow configure command
TITLE_DATA(0x203048, char[], "ObjectIgnoreValue");        // object ignore value command
TITLE_DATA(0x20305C, char[], "Vibrate");                  // pad vibrate command
TITLE_DATA(0x203064, char[], "SetConstant");              // value set constant command
TITLE_DATA(0x203070, char[], "GridAddObstacle");          // nav grid add obstacle command
TITLE_DATA(0x203080, char[], "Ignored61");                // ignored 61 command
TITLE_DATA(0x20308C, char[], "State18");                  // behaviour state 18 command
TITLE_DATA(0x203098, char[], "ShadowSetVector");          // shadow set vector command
TITLE_DATA(0x2030A8, char[], "NavGridLoad");              // nav grid load command
TITLE_DATA(0x2030B8, char[], "Ignored57");                // ignored 57 command
TITLE_DATA(0x2030C8, char[], "Ignored56");                // ignored 56 command
TITLE_DATA(0x2030D8, char[], "MotionSetTurn");            // motion set turn command
TITLE_DATA(0x2030E8, char[], "MotionSetOffset");          // motion set offset command
TITLE_DATA(0x2030F8, char[], "Ignored53");                // ignored 53 command
TITLE_DATA(0x203108, char[], "State14");                  // behaviour state 14 command
TITLE_DATA(0x203118, char[], "State13");                  // behaviour state 13 command
TITLE_DATA(0x20312C, char[], "State12");                  // behaviour state 12 command
TITLE_DATA(0x20313C, char[], "State11");                  // behaviour state 11 command
TITLE_DATA(0x203150, char[], "State10");                  // behaviour state 10 command
TITLE_DATA(0x203160, char[], "State9");                   // behaviour state 9 command
TITLE_DATA(0x203170, char[], "State8");                   // behaviour state 8 command
TITLE_DATA(0x20317C, char[], "Stroll");                   // behaviour state 7 command
TITLE_DATA(0x203190, char[], "State6");                   // behaviour state 6 command
TITLE_DATA(0x20319C, char[], "State5");                   // behaviour state 5 command
TITLE_DATA(0x2031A8, char[], "LevelChange");              // level change command
TITLE_DATA(0x2031B4, char[], "ShadowRemove");             // shadow remove command
TITLE_DATA(0x2031C4, char[], "ShadowAdd");                // shadow add command
TITLE_DATA(0x2031D0, char[], "RoomGetActive");            // room get active command
TITLE_DATA(0x2031E0, char[], "ObjectHandOver");           // object hand over command
TITLE_DATA(0x2031F0, char[], "AnimationWait");            // animation wait command
TITLE_DATA(0x203204, char[], "ShotSetZoom");              // camera shot set zoom command
TITLE_DATA(0x203214, char[], "CameraShotSet");            // camera shot set target command
TITLE_DATA(0x203224, char[], "Ignored34");                // ignored 34 command
TITLE_DATA(0x203238, char[], "SubframeShow");             // subframe show command
TITLE_DATA(0x203248, char[], "SoundStop");                // object sound stop command
TITLE_DATA(0x203254, char[], "ObjectSound");              // object sound start command
TITLE_DATA(0x203260, char[], "ObjectSwitch");             // object switch command
TITLE_DATA(0x203270, char[], "SetUpdating");              // object set updating command
TITLE_DATA(0x20327C, char[], "Wait");                     // seconds wait command
TITLE_DATA(0x203284, char[], "RandomGetIndex");           // random get index command
TITLE_DATA(0x203294, char[], "Random");                   // random get fraction command
TITLE_DATA(0x20329C, char[], "BeanCounterShow");          // bean counter show command
TITLE_DATA(0x2032B0, char[], "CameraShotsWait");          // camera shots wait command
TITLE_DATA(0x2032C0, char[], "CameraShotsEnd");           // camera shots end command
TITLE_DATA(0x2032D0, char[], "CameraShotAppend");         // camera shot append command
TITLE_DATA(0x2032E4, char[], "CameraShotAdd");            // camera shot add command
TITLE_DATA(0x2032F8, char[], "EmitterStart");             // emitter start command
TITLE_DATA(0x203308, char[], "BindingSwitch");            // event binding switch command
TITLE_DATA(0x203318, char[], "ObjectAttachTo");           // object attach to node command
TITLE_DATA(0x203328, char[], "PlaceAtNode");              // object place at node command
TITLE_DATA(0x203334, char[], "AnimationNamedPlay2");      // animation named play 2 command
TITLE_DATA(0x203350, char[], "AnimationNamedPlay1");      // animation named play 1 command
TITLE_DATA(0x203364, char[], "AnimationSwapPlay2");       // animation swap play 2 command
TITLE_DATA(0x203378, char[], "AnimationSwap");            // animation swap play 1 command
TITLE_DATA(0x203388, char[], "GetRunning");               // speech get running command
TITLE_DATA(0x203398, char[], "WaitForSpeech");            // speech wait command
TITLE_DATA(0x2033A8, char[], "FadeOutSpeech");            // speech fade out command
TITLE_DATA(0x2033B8, char[], "Subtitle");                 // subtitle show command
TITLE_DATA(0x2033C4, char[], "PlaySpeech");               // speech play command
TITLE_DATA(0x2033D0, char[], "DebugText");                // debug text command
TITLE_DATA(0x2033E4, char[], "RunBesideMe");              // script start command
TITLE_DATA(0x2033F0, char[], "RunAndWait");               // script start and wait command
TITLE_DATA(0x2033FC, char[], ":=");                       // calculate command
TITLE_DATA(0x203400, char[], "=");                        // assign command
TITLE_DATA(0x203404, char[], ";;");                       // block end command
TITLE_DATA(0x203408, char[], "::");                       // block else command
TITLE_DATA(0x20340C, char[], "?");                        // condition command
