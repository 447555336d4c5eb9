// Numbers and texts of the image that several modules read. Where you use one, name it by what it means there.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<const f32> shared_number_1FAA10{0x1FAA10};  // hud time step, task panel step
inline constexpr Ptr<const f32> empty_level{0x1FAB18};           // the least that counts as more than nothing
inline constexpr Ptr<const f32> shared_number_1FAB1C{0x1FAB1C};  // timed icon step
inline constexpr Ptr<const f32> shared_number_1FAB24{0x1FAB24};  // timed icon bar width
inline constexpr Ptr<const f32> shared_number_1FAB28{0x1FAB28};  // picture aspect, screen ratio

/// Camera default near distance, choice panel compact height, effect notice distance, quake level height, sprite light
/// full distance, stance height speed.
inline constexpr Ptr<const f32> shared_number_1FAB38{0x1FAB38};

/// Burst start width, camera far height, default front range, door search distance, drop probe depth, ring radius.
inline constexpr Ptr<const f32> shared_number_1FABA8{0x1FABA8};

/// Default camera radius, health bar offset 1, throw release frame.
inline constexpr Ptr<const f32> shared_number_1FABB4{0x1FABB4};

/// Burst height, edge ahead probe depth, full health, hero health step, item launch speed.
inline constexpr Ptr<const f32> shared_number_1FABB8{0x1FABB8};

/// Drift step, glide home step, particle period, slide step, speech fade step.
inline constexpr Ptr<const f32> shared_number_1FABBC{0x1FABBC};

/// Burst width, camera side distance, cutscene fade in tick, locomotion height speed.
inline constexpr Ptr<const f32> shared_number_1FABC0{0x1FABC0};

inline constexpr Ptr<const f32> shared_number_1FABC8{0x1FABC8};  // 0.01 by its uses

/// Choice panel width limit, counter acceleration unit, quake far distance, second band height, sphere hit reach.
inline constexpr Ptr<const f32> shared_number_1FABCC{0x1FABCC};

/// Camera second side distance, caption strip height, door reach, grab ready frame, mote box half size, projectile half
/// length.
inline constexpr Ptr<const f32> shared_number_1FABD0{0x1FABD0};

inline constexpr Ptr<const f32> shared_number_1FABD4{0x1FABD4};  // camera far distance, ledge reach squared

/// Camera indoor far distance, default hearing range, hero health cap, prop motion reach.
inline constexpr Ptr<const f32> shared_number_1FABD8{0x1FABD8};

inline constexpr Ptr<const f32> shared_number_1FABE4{0x1FABE4};  // 0.2 by its uses
inline constexpr Ptr<const f32> shared_number_1FABE8{0x1FABE8};  // trail sink

/// Guarded ground depth, second ray length spread, trail high gap.
inline constexpr Ptr<const f32> shared_number_1FABF0{0x1FABF0};

inline constexpr Ptr<const f32> shared_number_1FAC08{0x1FAC08};  // level score share, longest particle step

/// Health bar limit 3, rumble strength scale, side recovery gain, take off height.
inline constexpr Ptr<const f32> shared_number_1FAC10{0x1FAC10};

inline constexpr Ptr<const f32> shared_number_1FAC2C{0x1FAC2C};  // 0.8 by its uses
inline constexpr Ptr<const f32> shared_number_1FAC34{0x1FAC34};  // camera swing speed
inline constexpr Ptr<const f32> shared_number_1FAC38{0x1FAC38};  // 0.1 by its uses

/// Arc speed spread, companion throw value, probe reach factor, retreat factor.
inline constexpr Ptr<const f32> shared_number_1FAC3C{0x1FAC3C};

inline constexpr Ptr<const f32> shared_number_1FAC40{0x1FAC40};  // bounds share, thrower ahead cosine

/// 60.0 by its uses; opponent turn radius, projectile half width.
inline constexpr Ptr<const f32> shared_number_1FAC54{0x1FAC54};

inline constexpr Ptr<const f32> shared_number_1FAC64{0x1FAC64};  // 12.0 by its uses
inline constexpr Ptr<const f32> shared_number_1FAC68{0x1FAC68};  // 120.0 by its uses
inline constexpr Ptr<const f32> shared_number_1FAC6C{0x1FAC6C};  // 10.0 by its uses
inline constexpr Ptr<const f32> shared_number_1FAC70{0x1FAC70};  // first band radius, focus view zoom
inline constexpr Ptr<const f32> quarter_turn_1FACDC{0x1FACDC};   // radians
inline constexpr Ptr<const f32> shared_number_1FAD38{0x1FAD38};

/// Course pose lift, item flight limit, notice margin, opponent idle limit.
inline constexpr Ptr<const f32> shared_number_1FAE78{0x1FAE78};

inline constexpr Ptr<const f32> shared_number_1FAF28{0x1FAF28};  // search radius factor, walk turn limit

/// Flicker least, level score weight, look range, restricted stick.
inline constexpr Ptr<const f32> shared_number_1FAF30{0x1FAF30};

/// Default row radius, sprite fall speed, thrower default range.
inline constexpr Ptr<const f32> shared_number_1FAF34{0x1FAF34};

inline constexpr Ptr<const f32> shared_number_1FAFD4{0x1FAFD4};  // 240.0 by its uses
inline constexpr Ptr<const f32> shared_number_1FAFDC{0x1FAFDC};  // falling sprite box height, icon widget start value
inline constexpr Ptr<const f32> shared_number_1FB020{0x1FB020};

/// Chase pause, hero light distance, slide rate, wall probe height.
inline constexpr Ptr<const f32> shared_number_1FB4D4{0x1FB4D4};

inline constexpr Ptr<const f32> shared_number_1FB4DC{0x1FB4DC};  // caption speed factor 1
inline constexpr Ptr<const f32> shared_number_1FB4E0{0x1FB4E0};  // turn sense cosine
inline constexpr Ptr<const f32> shared_number_1FB4E4{0x1FB4E4};  // longest frame, unlock burst blue
inline constexpr Ptr<const f32> shared_number_1FB4E8{0x1FB4E8};  // drop step
inline constexpr Ptr<const f32> shared_number_1FB4F0{0x1FB4F0};  // full stick, mote inertia, window height scale
inline constexpr Ptr<const f32> shared_number_1FB4F4{0x1FB4F4};  // sprite light fall off
inline constexpr Ptr<const f32> shared_number_1FB4F8{0x1FB4F8};  // take up skip frame
inline constexpr Ptr<const f32> shared_number_1FB500{0x1FB500};
inline constexpr Ptr<const f32> shared_number_1FB530{0x1FB530};  // 32.0 by its uses
inline constexpr Ptr<const f32> shared_number_1FB564{0x1FB564};  // choice panel centre

/// Choice panel title share, door swing curve, narrow ray factor.
inline constexpr Ptr<const f32> shared_number_1FB56C{0x1FB56C};

inline constexpr Ptr<const f32> shared_number_1FB574{0x1FB574};  // 360.0 by its uses; choice panel height
inline constexpr Ptr<const f32> shared_number_1FB59C{0x1FB59C};
inline constexpr Ptr<const f32> shared_number_1FB5A0{0x1FB5A0};  // bolt half width, camera start scale
inline constexpr Ptr<const f32> shared_number_1FB5AC{0x1FB5AC};  // focus marker high corner

/// Action 45 sound time, map marker half size, search reach.
inline constexpr Ptr<const f32> shared_number_1FB5B0{0x1FB5B0};

inline constexpr Ptr<const f32> shared_number_1FB5C4{0x1FB5C4};  // course side distance, overlay panel left
inline constexpr Ptr<const f32> shared_number_1FB5CC{0x1FB5CC};
inline constexpr Ptr<const f32> shared_number_1FB5D4{0x1FB5D4};
inline constexpr Ptr<const f32> shared_number_1FB5E8{0x1FB5E8};
inline constexpr Ptr<const f32> shared_number_1FB5EC{0x1FB5EC};  // 0.4 by its uses; target cone cosine
inline constexpr Ptr<const f32> shared_number_1FB5F0{0x1FB5F0};  // 0.75 by its uses; control press threshold
inline constexpr Ptr<const f32> shared_number_1FB5F4{0x1FB5F4};  // 0.25 by its uses
inline constexpr Ptr<const f32> shared_number_1FB5F8{0x1FB5F8};  // default side range
inline constexpr Ptr<const f32> shared_number_1FB5FC{0x1FB5FC};  // 0.3 by its uses; stick dead zone
inline constexpr Ptr<const f32> shared_number_1FB600{0x1FB600};  // notice inset y, second ray length
inline constexpr Ptr<const f32> shared_number_1FB604{0x1FB604};  // 180.0 by its uses; reward hide frame
inline constexpr Ptr<const f32> shared_number_1FB608{0x1FB608};  // item bounce, probe spacing
inline constexpr Ptr<const f32> shared_number_1FB690{0x1FB690};  // free camera fast speed, particle rise speed
inline constexpr Ptr<const f32> shared_number_1FBC84{0x1FBC84};

/// Band start drop, reward show frame, roll speed, sight height.
inline constexpr Ptr<const f32> shared_number_1FBC88{0x1FBC88};

/// Bounds start minimum, camera far plane, greatest cell distance, greatest overlap, greatest shadow size, never built
/// place, speech distance.
inline constexpr Ptr<const f32> shared_number_1FBE6C{0x1FBE6C};

inline constexpr Ptr<const f32> shared_number_1FBF9C{0x1FBF9C};  // 20.0 by its uses; default material shine
inline constexpr Ptr<const f32> shared_number_1FC6B0{0x1FC6B0};  // notice inset x
inline constexpr Ptr<const f32> shared_number_1FC6B4{0x1FC6B4};  // notice line height
inline constexpr Ptr<const f32> shared_number_1FC6B8{0x1FC6B8};  // notice width
inline constexpr Ptr<const f32> shared_number_1FC894{0x1FC894};
inline constexpr Ptr<const f32> shared_number_1FC8A8{0x1FC8A8};  // view fade amount

/// Health bar limit 1, impact distance, particle box half size, slide stand off.
inline constexpr Ptr<const f32> shared_number_1FC8B0{0x1FC8B0};

inline constexpr Ptr<const f32> shared_number_1FD058{0x1FD058};  // 40.0 by its uses; effect step

/// 0.016666668 by its uses; animation skip step, emitter prerun step.
inline constexpr Ptr<const f32> shared_number_1FD06C{0x1FD06C};

inline constexpr Ptr<const f32> full_turn_1FD080{0x1FD080};      // radians
inline constexpr Ptr<const f32> shared_number_200F88{0x200F88};  // cutscene fade out tick, spell button inset right

/// Action caption place 1, climb clearance, page hint y 1.
inline constexpr Ptr<const f32> shared_number_200F9C{0x200F9C};

inline constexpr Ptr<const f32> shared_number_200FA0{0x200FA0};
inline constexpr Ptr<const f32> shared_number_200FB4{0x200FB4};  // 7.0 by its uses
inline constexpr Ptr<const f32> shared_number_200FC4{0x200FC4};  // action caption place 2, page hint x
inline constexpr Ptr<const f32> shared_number_201028{0x201028};  // health bar limit 2, rising sprite age rate
inline constexpr Ptr<const f32> shared_number_20102C{0x20102C};
inline constexpr Ptr<const f32> shared_number_201130{0x201130};  // 0.9 by its uses
inline constexpr Ptr<const f32> shared_number_201134{0x201134};  // choice panel squeeze
inline constexpr Ptr<const f32> shared_number_201220{0x201220};
inline constexpr Ptr<const f32> shared_number_201224{0x201224};
inline constexpr Ptr<const f32> shared_number_201228{0x201228};
inline constexpr Ptr<const f32> shared_number_20122C{0x20122C};
inline constexpr Ptr<const f32> shared_number_201230{0x201230};
inline constexpr Ptr<const f32> shared_number_201234{0x201234};
inline constexpr Ptr<const f32> shared_number_201238{0x201238};
inline constexpr Ptr<const f32> shared_number_20123C{0x20123C};
inline constexpr Ptr<const f32> shared_number_201278{0x201278};
inline constexpr Ptr<const f32> shared_number_201280{0x201280};
inline constexpr Ptr<const f32> shared_number_201284{0x201284};
inline constexpr Ptr<const f32> shared_number_2012A0{0x2012A0};
inline constexpr Ptr<const f32> shared_number_2012A4{0x2012A4};
inline constexpr Ptr<const f32> shared_number_2012A8{0x2012A8};
inline constexpr Ptr<const f32> shared_number_2012AC{0x2012AC};
inline constexpr Ptr<const f32> shared_number_2012B0{0x2012B0};
inline constexpr Ptr<const f32> shared_number_2012E8{0x2012E8};  // adopted object mark, task hint offset x
inline constexpr Ptr<const f32> shared_number_201308{0x201308};  // card meeting distance, first task y
inline constexpr Ptr<const f32> shared_number_2017E4{0x2017E4};  // random card item scale, random card scale

/// Bean counter bag time, mirror surface depth, sprite light flicker.
inline constexpr Ptr<const f32> shared_number_2017E8{0x2017E8};

inline constexpr Ptr<const f32> shared_number_201AC8{0x201AC8};
inline constexpr Ptr<const f32> colour_byte_unit{0x201B88};  // 1 / 255 by its uses

/// Caption speed factor 2, float step, raised contact share.
inline constexpr Ptr<const f32> shared_number_2037E0{0x2037E0};

inline constexpr Ptr<const f32> shared_number_203D58{0x203D58};  // least ground height, set down facing
inline constexpr Ptr<const f32> full_turn_2043A4{0x2043A4};      // radians
inline constexpr Ptr<const f32> half_turn_2043A8{0x2043A8};      // radians
inline constexpr Ptr<const f32> shared_number_2043B4{0x2043B4};  // passenger hold time
inline constexpr Ptr<const f32> full_turn_2043DC{0x2043DC};      // radians

/// Falling sprite box half height, home radius squared, socket reach squared.
inline constexpr Ptr<const f32> shared_number_204400{0x204400};

inline constexpr Ptr<const f64> shared_number_204418{0x204418};
inline constexpr Ptr<const f32> shared_number_20443C{0x20443C};  // 2000.0 by its uses
inline constexpr Ptr<const f32> shared_number_204454{0x204454};  // 1000.0 by its uses
inline constexpr Ptr<const f32> shared_number_204480{0x204480};  // farthest sprite, veiled reaction range squared

/// Course top reach squared, push reach squared, quake high hero.
inline constexpr Ptr<const f32> shared_number_204530{0x204530};

inline constexpr Ptr<const f32> shared_number_20458C{0x20458C};  // node turn limit, thrower opposite turn step
inline constexpr Ptr<const f32> shared_number_2047CC{0x2047CC};  // health bar offset 2
inline constexpr Ptr<const f32> shared_number_2047D8{0x2047D8};  // trail half width
inline constexpr Ptr<const f32> shared_number_2047E0{0x2047E0};  // normal line time
inline constexpr Ptr<const f32> shared_number_204898{0x204898};  // drift speed step
inline constexpr Ptr<const f32> shared_number_204A38{0x204A38};  // focus least cosine, push depth margin
inline constexpr Ptr<const f32> shared_number_204A4C{0x204A4C};
inline constexpr Ptr<const f32> shared_number_204A50{0x204A50};
inline constexpr Ptr<const f32> shared_number_204AB8{0x204AB8};

/// 0.001 by its uses; least sound level, list object rebuild distance, overlap margin.
inline constexpr Ptr<const f32> shared_number_204C64{0x204C64};

/// Drifting sprite box half width, hero acceleration, item gravity.
inline constexpr Ptr<const f32> shared_number_204E58{0x204E58};

inline constexpr Ptr<const f32> shared_number_204E60{0x204E60};  // tracked entry score share
inline constexpr Ptr<const f32> shared_number_204E88{0x204E88};  // speed of sound
inline constexpr Ptr<const f64> shared_number_204F28{0x204F28};  // facing tolerance, weak reaction limit
inline constexpr Ptr<const f32> shared_number_204F9C{0x204F9C};  // rating score share
inline constexpr Ptr<const f64> shared_number_204FA0{0x204FA0};  // 0.5 by its uses
inline constexpr Ptr<const f32> shared_number_204FA8{0x204FA8};  // drifting sprite size, light spell reach
inline constexpr Ptr<const f32> shared_number_204FAC{0x204FAC};  // course exit scale, prize weight 2, triad rise
inline constexpr Ptr<const f32> shared_number_205008{0x205008};  // drift change

/// Lure least distance, opponent cast frame, second ring radius.
inline constexpr Ptr<const f32> shared_number_205010{0x205010};

inline constexpr Ptr<const f32> shared_number_205018{0x205018};  // quake reaction limit
inline constexpr Ptr<const f32> shared_number_20501C{0x20501C};  // probe fan angle
inline constexpr Ptr<const f32> shared_number_205020{0x205020};  // bank gain
inline constexpr Ptr<const f32> shared_number_205070{0x205070};  // swing left turn
inline constexpr Ptr<const f32> shared_number_2050A4{0x2050A4};  // default watch angle

/// Default step factor, free camera negative dead zone, sprite light green.
inline constexpr Ptr<const f32> shared_number_205464{0x205464};

inline constexpr Ptr<const f32> shared_number_205474{0x205474};  // -0.9 by its uses
inline constexpr Ptr<const f32> shared_number_205480{0x205480};
inline constexpr Ptr<const f32> shared_number_205484{0x205484};
inline constexpr Ptr<const f32> shared_number_205494{0x205494};  // edge probe width factor, strip top spread
inline constexpr Ptr<const f32> shared_number_205594{0x205594};  // group npc acceleration, particle blue
inline constexpr Ptr<const f32> shared_number_205694{0x205694};
inline constexpr Ptr<const f32> shared_number_205698{0x205698};  // roll top band, slide reach
inline constexpr Ptr<const f32> shared_number_20569C{0x20569C};
inline constexpr Ptr<const f32> shared_number_2058D8{0x2058D8};  // swing speed
inline constexpr Ptr<const f32> shared_number_2058FC{0x2058FC};  // edge space offset, negative side turn cosine
inline constexpr Ptr<const f32> shared_number_205B40{0x205B40};  // near hero squared, no jump radius squared
inline constexpr Ptr<const f32> shared_number_205B4C{0x205B4C};  // ground depth, shell distance
inline constexpr Ptr<const f32> shared_number_205B50{0x205B50};  // wall push cosine
inline constexpr Ptr<const f32> shared_number_205B58{0x205B58};  // ground pull

/// Full stream level, full top weight, heading sense cosine.
inline constexpr Ptr<const f32> shared_number_205B5C{0x205B5C};

inline constexpr Ptr<const f32> shared_number_2060A0{0x2060A0};  // ring bulge
inline constexpr Ptr<const f32> shared_number_20626C{0x20626C};
inline constexpr Ptr<const f32> shared_number_206384{0x206384};  // opponent first sound frame
inline constexpr Ptr<const f32> shared_number_2063A0{0x2063A0};  // resume distance squared
inline constexpr Ptr<const f32> shared_number_206780{0x206780};  // ground probe depth
inline constexpr Ptr<const f32> shared_number_2067E8{0x2067E8};  // profile share weight
inline constexpr Ptr<const f32> shared_number_206884{0x206884};  // lure greatest distance, quake level 13 value 2
inline constexpr Ptr<const f32> shared_number_206D5C{0x206D5C};  // knock down frame
inline constexpr Ptr<const f32> shared_number_2072E0{0x2072E0};
inline constexpr Ptr<const f32> shared_number_207314{0x207314};  // quake creature hearing
inline constexpr Ptr<const f32> shared_number_209B40{0x209B40};  // overlay panel top
inline constexpr Ptr<const f32> shared_number_209FD4{0x209FD4};  // projectile range squared, spell range squared
inline constexpr Ptr<const f32> half_turn_20A044{0x20A044};      // radians

/// Effects whose blend_length lies between both fly straight.
inline constexpr Ptr<const f32> negative_empty_level{0x20A048};

inline constexpr Ptr<const f32> shared_number_20A05C{0x20A05C};  // drifting sprite box width
inline constexpr Ptr<const f32> shared_number_20A244{0x20A244};  // other lamp offset, ring closing corner 4
inline constexpr Ptr<const f32> shared_number_20A250{0x20A250};  // first lamp x

/// 31.0 by its uses; placed point last phase, placed point last turn.
inline constexpr Ptr<const f32> shared_number_20A980{0x20A980};

inline constexpr Ptr<const f32> shared_number_20A984{0x20A984};  // picture offset x step
inline constexpr Ptr<const f64> full_turn_f64{0x20C430};         // radians
inline constexpr Ptr<const f32> shared_number_20D404{0x20D404};  // random fraction scale, step of s16, stick scale
inline constexpr Ptr<const f32> shared_number_20F1C0{0x20F1C0};
inline constexpr Ptr<const f32> shared_number_20F1C4{0x20F1C4};
inline constexpr Ptr<const f32> shared_number_20F1D8{0x20F1D8};  // disc error texel, least light weight
inline constexpr Ptr<const f32> shared_number_20FE80{0x20FE80};
inline constexpr Ptr<const f32> shared_number_20FE88{0x20FE88};

inline constexpr Ptr<char> no_prefix{0x1FA8DD};           // "": empty text
inline constexpr Ptr<char> shared_name_1FAC58{0x1FAC58};  // near goal room name, triad room b name

/// Focus node 2 object 1, level 20 still object 42 name, reflected object name.
inline constexpr Ptr<char> shared_text_1FAE08{0x1FAE08};

inline constexpr Ptr<char> shared_name_1FAE8C{0x1FAE8C};  // encounter object name, poisonous source name
inline constexpr Ptr<char> shared_2_1FBA38{0x1FBA38};     // buttons name 2, quest picture format 2
inline constexpr Ptr<char> shared_1_1FBA58{0x1FBA58};     // buttons name 1, quest picture format 1
inline constexpr Ptr<char> name_separator{0x1FBE80};
inline constexpr Ptr<char> shared_name_1FC1D4{0x1FC1D4};  // plain frame name, surface room name
inline constexpr Ptr<char> shared_text_1FC694{0x1FC694};  // buttons name 4, quest picture format 3
inline constexpr Ptr<char> shared_name_1FC6CC{0x1FC6CC};  // hub room 9 1 name, inventory room name
inline constexpr Ptr<char> hub_entry_room_name{0x200C60};

/// Progress presentation model name, task presentation model name.
inline constexpr Ptr<char> shared_presentation_model_name_201030{0x201030};

inline constexpr Ptr<char> shared_name_201B34{0x201B34};  // companion name, group member 1 name
inline constexpr Ptr<char> sub_level_root_name{0x201B48};
inline constexpr Ptr<char> level_root_name{0x201B58};
inline constexpr Ptr<char> shared_text_201BA8{0x201BA8};  // effect part suffix, placed particle name
inline constexpr Ptr<char> cutting_spell_name{0x203F2C};
inline constexpr Ptr<char> fire_spell_name{0x203F38};
inline constexpr Ptr<char> knock_back_spell_name{0x203F44};
inline constexpr Ptr<char> light_spell_name{0x203FA0};
inline constexpr Ptr<char> effect_suffix{0x204C90};
inline constexpr Ptr<char> shared_property_204F90{0x204F90};  // adopted property, creature kind property
inline constexpr Ptr<char> shared_name_205084{0x205084};      // hero hidden frame 1 name, veiled part 9 name
inline constexpr Ptr<char> body_volume_name{0x2056A0};
inline constexpr Ptr<char> ferry_name{0x2057A4};
inline constexpr Ptr<char> shared_text_20591C{0x20591C};  // music room name 1, outer wall name
inline constexpr Ptr<char> shared_text_2059E4{0x2059E4};  // action 33 picture name, follower suffix, prize 6 name
inline constexpr Ptr<char> shared_name_205BB8{0x205BB8};  // barrier 3 room name, sloping room 3 name
inline constexpr Ptr<char> shared_text_205D18{0x205D18};  // hero room 2 name, music room name 4
inline constexpr Ptr<char> shared_name_205D28{0x205D28};  // guarded room name, no jump room name
inline constexpr Ptr<char> shared_name_207DB4{0x207DB4};  // camera sequence section name, roll table name
inline constexpr Ptr<char> shared_name_2087E4{0x2087E4};  // mouth name, veiled part 2 name
inline constexpr Ptr<char> shared_text_2087F0{0x2087F0};  // beam opponent name, head exception

/// Charging actor name, level 28 lit object 2 name, second bare actor name.
inline constexpr Ptr<char> shared_name_208AA4{0x208AA4};

inline constexpr Ptr<char> shared_name_208AE0{0x208AE0};  // lamp carrier name, level 6 still object 2 name
inline constexpr Ptr<char> shared_name_20A208{0x20A208};  // lamp lit object 4 name, level 28 lit object 1 name
inline constexpr Ptr<char> shared_name_20A334{0x20A334};  // duel opponent name, level 29 still object 23 name
inline constexpr Ptr<char> glow_class_name{0x20A3EC};
inline constexpr Ptr<char> shape_count_keyword{0x20DA00};
inline constexpr Ptr<char> vertex_keyword{0x20DF10};

}  // namespace title
