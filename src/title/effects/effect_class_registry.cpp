// The table of all effect classes.
//
// A class that is written needs no change here: a row names its functions, and those of the title without a body are
// called in the same way. Only what a class makes for all its effects together is asked for here, with its first user.
#include "title/effects/effect_class_registry.h"

#include <algorithm>
#include <cstdio>
#include <iterator>
#include <vector>

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_names.h"
#include "title/effects/glows/board_light.h"
#include "title/effects/glows/flickering_glow.h"
#include "title/effects/glows/ground_flash.h"
#include "title/effects/glows/growing_glow.h"
#include "title/effects/glows/rayed_flare.h"
#include "title/effects/glows/room_colour.h"
#include "title/effects/glows/shrinking_glow.h"
#include "title/effects/glows/streaming_glow.h"
#include "title/effects/glows/two_colour_glow.h"
#include "title/effects/rays/beam_flash.h"
#include "title/effects/rays/blue_ray_burst.h"
#include "title/effects/rays/flying_rays.h"
#include "title/effects/rays/jagged_bolt.h"
#include "title/effects/rays/light_beams.h"
#include "title/effects/rays/pulsing_wedges.h"
#include "title/effects/rays/reaching_bolts.h"
#include "title/effects/rays/ring_seeking_bolts.h"
#include "title/effects/rays/stroke_burst.h"
#include "title/effects/rays/violet_ray_burst.h"
#include "title/effects/ribbons/coloured_ribbons.h"
#include "title/effects/ribbons/darkening_ribbons.h"
#include "title/effects/ribbons/fading_trail.h"
#include "title/effects/ribbons/growing_streak.h"
#include "title/effects/ribbons/hoop_ribbons.h"
#include "title/effects/ribbons/light_strands.h"
#include "title/effects/ribbons/ribbon_trail.h"
#include "title/effects/ribbons/wobbling_ribbon.h"
#include "title/effects/rings/arc_whirl.h"
#include "title/effects/rings/banded_ring.h"
#include "title/effects/rings/coloured_shells.h"
#include "title/effects/rings/darkening_ring.h"
#include "title/effects/rings/falling_spark_ring.h"
#include "title/effects/rings/green_ring_light.h"
#include "title/effects/rings/green_rings.h"
#include "title/effects/rings/light_curtains.h"
#include "title/effects/rings/light_domes.h"
#include "title/effects/rings/light_walls.h"
#include "title/effects/rings/quake_ring.h"
#include "title/effects/rings/rayed_trough.h"
#include "title/effects/rings/spinning_bands.h"
#include "title/effects/rings/sprouting_rings.h"
#include "title/effects/rings/swelling_shells.h"
#include "title/effects/rings/upright_bands.h"
#include "title/effects/rings/warm_rising_ring.h"
#include "title/effects/rings/white_rings.h"
#include "title/effects/rings/wide_rising_ring.h"
#include "title/effects/rings/yellow_spark_ring.h"
#include "title/effects/scenery/effect_launcher.h"
#include "title/effects/scenery/falling_snow.h"
#include "title/effects/scenery/ground_flames.h"
#include "title/effects/scenery/placed_lights.h"
#include "title/effects/scenery/rising_dust.h"
#include "title/effects/scenery/shared_snow.h"
#include "title/effects/scenery/small_flames.h"
#include "title/effects/scenery/torch_flames.h"
#include "title/effects/scenery/winged_motes.h"
#include "title/effects/spells/coloured_light_spell_glow.h"
#include "title/effects/spells/cutting_spell_star.h"
#include "title/effects/spells/cutting_spell_star_drawing.h"
#include "title/effects/spells/fire_spell_ball.h"
#include "title/effects/spells/fire_spell_charge.h"
#include "title/effects/spells/fire_spell_charge_drawing.h"
#include "title/effects/spells/knock_back_spell_charge.h"
#include "title/effects/spells/knock_back_spell_charge_drawing.h"
#include "title/effects/spells/knock_back_spell_cloud.h"
#include "title/effects/spells/light_spell_glow.h"
#include "title/effects/spells/light_spell_glow_drawing.h"
#include "title/effects/spells/lobbed_bolt_source.h"
#include "title/effects/spells/projectile_source.h"
#include "title/effects/spells/spark_glow.h"
#include "title/effects/spells/sparkle_ball.h"
#include "title/effects/spells/spell_cloud.h"
#include "title/effects/spells/spell_glow.h"
#include "title/effects/spells/unlock_spell_glow.h"
#include "title/effects/spells/wavering_band.h"
#include "title/effects/sprites/bobbing_sprites.h"
#include "title/effects/sprites/circling_pieces.h"
#include "title/effects/sprites/circling_swarm.h"
#include "title/effects/sprites/climbing_column.h"
#include "title/effects/sprites/coloured_particles.h"
#include "title/effects/sprites/empty_effect.h"
#include "title/effects/sprites/facing_picture.h"
#include "title/effects/sprites/falling_back_sprites.h"
#include "title/effects/sprites/falling_column.h"
#include "title/effects/sprites/flickering_square.h"
#include "title/effects/sprites/grey_puff.h"
#include "title/effects/sprites/grey_shower.h"
#include "title/effects/sprites/grey_spray.h"
#include "title/effects/sprites/particle_ball.h"
#include "title/effects/sprites/particle_cloud_kinds.h"
#include "title/effects/sprites/particle_clouds.h"
#include "title/effects/sprites/particle_vent.h"
#include "title/effects/sprites/rising_smoke.h"
#include "title/effects/sprites/sinking_petals.h"
#include "title/effects/sprites/spreading_sprites.h"
#include "title/effects/sprites/swelling_sprites.h"
#include "title/effects/sprites/tumbling_boxes.h"
#include "title/effects/sprites/turning_squares.h"
#include "title/effects/sprites/white_square.h"
#include "title/effects/sprites/wide_spray.h"
#include "title/effects/sprites/widening_petals.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/empty_handler.h"
#include "title/system/heap.h"

namespace title {

// Runs when title code reaches a row's register address. Only the first registration does the
// work; later ones just raise the counter behind `users`. With a counter of 0, the first call
// makes it 1, takes the base, gets a node type and prepares; a second call makes it 2 and returns
// at once. Each call therefore needs its own effect_class_unregister before the class goes away.
void effect_class_register(const EffectClass& effect_class) {
    // The old value is compared, and the counter goes up on either path. So it counts every
    // caller, also the ones for which nothing is done.
    if ((*effect_class.users)++ > 0) {
        return;
    }
    // The base comes before the node type, because a class may rest on another one: the coloured
    // light spell glow registers the light spell glow here. A base without an acquire function is
    // skipped.
    if (effect_class.base.acquire) {
        effect_class.base.acquire();
    }
    *effect_class.node_type =
        node_type_register({.draw = AnyCallback{effect_class.draw.address()},
                            .destroy = Callback<void(Ptr<SceneFrame>)>{effect_class.destroy.address()}});
    // Runs last, when the class already has its node type, and again whenever the counter rises
    // from 0, not just once in a run. The small flames, hoop ribbons and light strands rely on
    // that to set their counts back to 0.
    if (effect_class.prepare) {
        effect_class.prepare();
    }
}

// Undoes one registration. The class goes only when the counter reaches 0: from 2 it drops to 1
// and nothing else happens, from 1 it drops to 0 and node type and base are given back. What
// `prepare` did has no counterpart here.
void effect_class_unregister(const EffectClass& effect_class) {
    // The test for 0 has to come first. The counter is unsigned, so lowering it from 0 would wrap
    // it to 4294967295, and the next registration would take the class for one already registered.
    if (*effect_class.users == 0 || --*effect_class.users > 0) {
        return;
    }
    // The reverse of the order in which they were taken: the node type goes first, while the base
    // that its functions may need is still held.
    node_type_release(*effect_class.node_type);
    if (effect_class.base.release) {
        effect_class.base.release();
    }
}

namespace {

/// A class and the two addresses at which the title's code registers and unregisters it.
struct Row {
    // bind_rows puts effect_class_register behind this address, and the register functions below
    // call it by the same address. Both ways thus end in the same counter.
    u32 register_address;
    // Also serves as the key by which first_to_go picks out its rows, so a changed address has to
    // be changed there too.
    u32 unregister_address;    // 0: the class stays registered
    // A row that gives only its two addresses leaves this zeroed, and bind_rows knows it by the
    // null node_type. A02 and A11 among the scenery rows are of this kind.
    EffectClass effect_class;  // empty while the title's own code still does it
};

// The coloured light spell glow is the other one with more colours.
constexpr Original<void()> register_light_spell_glow{0x121880}, unregister_light_spell_glow{0x1218D0};
// These are the addresses of the light spell glow's own row, so that class is counted twice while
// both are registered: once for its row and once for the coloured one. On the way out its own row
// takes the counter from 2 to 1, and the coloured row then releases this base and takes it from 1
// to 0. The light spell glow thus outlasts the class that builds on it.
constexpr EffectClassBase light_spell_glow_base{[] { register_light_spell_glow(); },
                                                [] { unregister_light_spell_glow(); }};

// Named only in the row of the particle clouds, in place of the base that other commanded classes
// have. Its functions run around the node type: acquire before it is registered, release after it
// is given back.
constexpr EffectClassBase particle_clouds{particle_clouds_acquire, particle_clouds_release};

// The counters of registrations, one for each class, at fixed addresses in the title's memory.
// They are nothing but places: the value is read and changed through the pointer in
// effect_class_register and effect_class_unregister. Two classes must never share one, or the
// second would find it above 0 and get no node type. The counters of the light spell glow and the
// growing glow are not in this list; the rows take them from elsewhere.
constexpr Ptr<u32> falling_snow_users{0x35170C};
constexpr Ptr<u32> winged_motes_users{0x3515CC};
constexpr Ptr<u32> shared_snow_users{0x351724};
constexpr Ptr<u32> small_flames_users{0x3515BC};
constexpr Ptr<u32> effect_launcher_users{0x3515C4};
constexpr Ptr<u32> rising_dust_users{0x351700};
constexpr Ptr<u32> ground_flames_users{0x3515D4};
constexpr Ptr<u32> placed_lights_users{0x3515DC};
// Counts the coloured class alone. The registration of the light spell glow that it brings along
// is counted in light_spell_glow_users.
constexpr Ptr<u32> coloured_light_spell_glow_users{0x35490C};
constexpr Ptr<u32> knock_back_spell_charge_users{0x35392C};
constexpr Ptr<u32> two_colour_glow_users{0x3548D8};
constexpr Ptr<u32> light_beams_users{0x35456C};
constexpr Ptr<u32> knock_back_spell_cloud_users{0x353974};
constexpr Ptr<u32> fire_spell_charge_users{0x353994};
constexpr Ptr<u32> fire_spell_ball_users{0x3526D4};
constexpr Ptr<u32> flying_rays_users{0x354524};
constexpr Ptr<u32> cutting_spell_star_users{0x353768};
constexpr Ptr<u32> unlock_spell_glow_users{0x3526A4};
constexpr Ptr<u32> spell_glow_users{0x35458C};
constexpr Ptr<u32> quake_ring_users{0x353934};
constexpr Ptr<u32> swelling_sprites_users{0x3526CC};
constexpr Ptr<u32> spark_glow_users{0x3544E8};
// The sparkle balls have a counter of their own although their row shares particle_ball_destroy
// with the particle balls. What is shared is only the function; each class registers it under its
// own node type.
constexpr Ptr<u32> sparkle_ball_users{0x354544};
constexpr Ptr<u32> banded_ring_users{0x354574};
constexpr Ptr<u32> white_square_users{0x35398C};
constexpr Ptr<u32> lobbed_bolt_source_users{0x353984};
constexpr Ptr<u32> flickering_glow_users{0x355980};
constexpr Ptr<u32> grey_spray_users{0x353758};
constexpr Ptr<u32> light_domes_users{0x354514};
constexpr Ptr<u32> spell_cloud_users{0x35459C};
constexpr Ptr<u32> spinning_bands_users{0x3538E4};
constexpr Ptr<u32> fading_trail_users{0x3538EC};
constexpr Ptr<u32> circling_swarm_users{0x35393C};
constexpr Ptr<u32> growing_streak_users{0x3538DC};
constexpr Ptr<u32> falling_back_sprites_users{0x35397C};
constexpr Ptr<u32> widening_petals_users{0x3544B0};
constexpr Ptr<u32> wide_spray_users{0x3548FC};
constexpr Ptr<u32> flickering_square_users{0x35395C};
constexpr Ptr<u32> sprouting_rings_users{0x35372C};
constexpr Ptr<u32> sinking_petals_users{0x3544A8};
constexpr Ptr<u32> particle_ball_users{0x35391C};
constexpr Ptr<u32> particle_vent_users{0x3538F4};
constexpr Ptr<u32> wobbling_ribbon_users{0x3548D0};
constexpr Ptr<u32> yellow_spark_ring_users{0x3526AC};
// The coloured ribbons are drawn by darkening_ribbons_draw, as the darkening ribbons are, but are
// counted and registered apart from them. A change to that draw function shows in both classes.
constexpr Ptr<u32> coloured_ribbons_users{0x353964};
constexpr Ptr<u32> darkening_ribbons_users{0x35394C};
constexpr Ptr<u32> spreading_sprites_users{0x354534};
constexpr Ptr<u32> grey_puff_users{0x3544B8};
constexpr Ptr<u32> swelling_shells_users{0x353924};
constexpr Ptr<u32> wide_rising_ring_users{0x35451C};
constexpr Ptr<u32> falling_column_users{0x35399C};
constexpr Ptr<u32> tumbling_boxes_users{0x353734};
constexpr Ptr<u32> turning_squares_users{0x353914};
constexpr Ptr<u32> wavering_band_users{0x354904};
constexpr Ptr<u32> projectile_source_users{0x35450C};
constexpr Ptr<u32> pulsing_wedges_users{0x3526C4};
constexpr Ptr<u32> bobbing_sprites_users{0x35453C};
constexpr Ptr<u32> beam_flash_users{0x352694};
constexpr Ptr<u32> jagged_bolt_users{0x35269C};
constexpr Ptr<u32> light_walls_users{0x35452C};
constexpr Ptr<u32> green_rings_users{0x35396C};
constexpr Ptr<u32> reaching_bolts_users{0x3544E0};
constexpr Ptr<u32> green_ring_light_users{0x3548E0};
constexpr Ptr<u32> white_rings_users{0x354500};
constexpr Ptr<u32> empty_effect_users{0x353904};
constexpr Ptr<u32> rising_smoke_users{0x35491C};
constexpr Ptr<u32> ring_seeking_bolts_users{0x3548F4};
constexpr Ptr<u32> streaming_glow_users{0x354584};
constexpr Ptr<u32> board_light_users{0x353750};
constexpr Ptr<u32> ground_flash_users{0x355978};
// The shrinking glow ends through streaming_glow_destroy. What that function frees must therefore
// fit the records of both glows.
constexpr Ptr<u32> shrinking_glow_users{0x3539A4};
constexpr Ptr<u32> particle_clouds_users{0x353944};
constexpr Ptr<u32> upright_bands_users{0x354914};
constexpr Ptr<u32> stroke_burst_users{0x35268C};
constexpr Ptr<u32> violet_ray_burst_users{0x355988};
// The blue ray burst shares violet_ray_burst_destroy with the violet one, so a change to what
// either record owns concerns both classes.
constexpr Ptr<u32> blue_ray_burst_users{0x355990};
constexpr Ptr<u32> rayed_trough_users{0x353720};
constexpr Ptr<u32> light_curtains_users{0x3544A0};
constexpr Ptr<u32> coloured_particles_users{0x35390C};
constexpr Ptr<u32> hoop_ribbons_users{0x354558};
constexpr Ptr<u32> facing_picture_users{0x3526BC};
constexpr Ptr<u32> arc_whirl_users{0x35492C};
constexpr Ptr<u32> rayed_flare_users{0x35457C};
constexpr Ptr<u32> coloured_shells_users{0x353748};
constexpr Ptr<u32> warm_rising_ring_users{0x3545A4};
constexpr Ptr<u32> grey_shower_users{0x3544F8};
constexpr Ptr<u32> climbing_column_users{0x353760};
constexpr Ptr<u32> darkening_ring_users{0x354594};
constexpr Ptr<u32> ribbon_trail_users{0x35373C};
constexpr Ptr<u32> falling_spark_ring_users{0x3526B4};
constexpr Ptr<u32> light_strands_users{0x3544CC};
constexpr Ptr<u32> room_colour_users{0x354924};
constexpr Ptr<u32> circling_pieces_users{0x3538FC};

// In the order in which a level registers them, each with the number that the game has for it.
const Row scenery_rows[] = {
    {/*A09*/ 0xF99D0, 0xF9A20, falling_snow_node_type, falling_snow_users, falling_snow_draw, falling_snow_destroy,
     no_base},
    {/*A05*/ 0xF8340, 0xF8390, winged_motes_node_type, winged_motes_users, winged_motes_draw, winged_motes_destroy,
     no_base},
    {/*A10*/ 0xF9B70, 0xF9BC0, shared_snow_node_type, shared_snow_users, nullptr, shared_snow_destroy, no_base,
     [] { *shared_snow_references = 0; }},
    {/*A02*/ 0xF61F0, 0xF6240},
    {/*A11*/ 0xFC5D0, 0xFC6A0},
    {/*A03*/ 0xF6AE0, 0xF6B40, small_flames_node_type, small_flames_users, small_flames_draw, small_flames_destroy,
     no_base, [] { *small_flames_count = 0; }},
    {/*A04*/ 0xF6FA0, 0xF6FF0, effect_launcher_node_type, effect_launcher_users, empty_handler, effect_object_destroy,
     no_base},
    {/*A08*/ 0xF92B0, 0xF9300, rising_dust_node_type, rising_dust_users, rising_dust_draw, rising_dust_destroy,
     no_base},
    {/*A06*/ 0xF86B0, 0xF8700, ground_flames_node_type, ground_flames_users, ground_flames_draw, ground_flames_destroy,
     no_base},
    {/*A07*/ 0xF8AF0, 0xF8B40, placed_lights_node_type, placed_lights_users, placed_lights_draw, placed_lights_destroy,
     no_base},
};
// The order counts: commanded_effects_register calls these rows from first to last, and
// commanded_effects_unregister goes through them in the same direction, apart from those in
// first_to_go. Fields are filled by position, with the base before `prepare`, so a row that needs
// a `prepare` has to write its base out, as the wobbling ribbon does with commanded_effects_base.
// A null draw function, as for the two sources and the empty effect, is registered as address 0.
const Row commanded_rows[] = {
    {/*B53*/ 0x121880, 0x1218D0, light_spell_glow_node_type, light_spell_glow_users, light_spell_glow_draw,
     light_spell_glow_destroy},
    {/*B79*/ 0x133D80, 0x133DD0, coloured_light_spell_glow_node_type, coloured_light_spell_glow_users,
     coloured_light_spell_glow_draw, coloured_light_spell_glow_destroy, light_spell_glow_base},
    {/*B30*/ 0x1124D0, 0x112520, knock_back_spell_charge_node_type, knock_back_spell_charge_users,
     knock_back_spell_charge_draw, knock_back_spell_charge_destroy},
    {/*B74*/ 0x12EA30, 0x12EA80, two_colour_glow_node_type, two_colour_glow_users, two_colour_glow_draw,
     two_colour_glow_destroy},
    {/*B65*/ 0x128BA0, 0x128BF0, light_beams_node_type, light_beams_users, light_beams_draw, light_beams_destroy},
    {/*B39*/ 0x118830, 0x118880, knock_back_spell_cloud_node_type, knock_back_spell_cloud_users,
     knock_back_spell_cloud_draw, knock_back_spell_cloud_destroy},
    {/*B43*/ 0x11AD50, 0x11ADA0, fire_spell_charge_node_type, fire_spell_charge_users, fire_spell_charge_draw,
     fire_spell_charge_destroy},
    {/*B10*/ 0x103950, 0x1039A0, fire_spell_ball_node_type, fire_spell_ball_users, fire_spell_ball_draw,
     fire_spell_ball_destroy},
    {/*B59*/ 0x124400, 0x124450, flying_rays_node_type, flying_rays_users, flying_rays_draw, array_effect_destroy},
    {/*B19*/ 0x10A910, 0x10A960, cutting_spell_star_node_type, cutting_spell_star_users, cutting_spell_star_draw,
     cutting_spell_star_destroy},
    {/*B04*/ 0x100040, 0x100090, unlock_spell_glow_node_type, unlock_spell_glow_users, unlock_spell_glow_draw,
     unlock_spell_glow_destroy},
    {/*B69*/ 0x12BB30, 0x12BB80, spell_glow_node_type, spell_glow_users, spell_glow_draw, spell_glow_destroy},
    {/*B31*/ 0x112AC0, 0x112B10, quake_ring_node_type, quake_ring_users, quake_ring_draw, material_effect_destroy},
    {/*B09*/ 0x103000, 0x103050, swelling_sprites_node_type, swelling_sprites_users, swelling_sprites_draw,
     sprite_array_effect_destroy},
    {/*B52*/ 0x11FF40, 0x11FF90, spark_glow_node_type, spark_glow_users, spark_glow_draw, spark_glow_destroy},
    {/*B63*/ 0x126130, 0x126180, sparkle_ball_node_type, sparkle_ball_users, sparkle_ball_draw, particle_ball_destroy},
    {/*B66*/ 0x129680, 0x1296D0, banded_ring_node_type, banded_ring_users, banded_ring_draw, material_effect_destroy},
    {/*B42*/ 0x1194E0, 0x119530, white_square_node_type, white_square_users, white_square_draw,
     material_effect_destroy},
    {/*B41*/ 0x118FB0, 0x119000, lobbed_bolt_source_node_type, lobbed_bolt_source_users, nullptr,
     commanded_effect_destroy},
    {/*B85*/ 0x137120, 0x137170, flickering_glow_node_type, flickering_glow_users, flickering_glow_draw,
     flickering_glow_destroy},
    {/*B17*/ 0x108DF0, 0x108E40, grey_spray_node_type, grey_spray_users, grey_spray_draw, sprite_array_effect_destroy},
    {/*B57*/ 0x123640, 0x123690, light_domes_node_type, light_domes_users, light_domes_draw, material_effect_destroy},
    {/*B71*/ 0x12CAB0, 0x12CB00, spell_cloud_node_type, spell_cloud_users, spell_cloud_draw, spell_cloud_destroy},
    {/*B21*/ 0x10C380, 0x10C3D0, spinning_bands_node_type, spinning_bands_users, spinning_bands_draw,
     spinning_bands_destroy},
    {/*B22*/ 0x10CD90, 0x10CDE0, fading_trail_node_type, fading_trail_users, fading_trail_draw, array_effect_destroy},
    {/*B32*/ 0x113850, 0x1138A0, circling_swarm_node_type, circling_swarm_users, circling_swarm_draw,
     anchored_effect_destroy},
    {/*B20*/ 0x10B300, 0x10B4B0, growing_streak_node_type, growing_streak_users, growing_streak_draw,
     material_effect_destroy},
    {/*B40*/ 0x118ED0, 0x118F20, falling_back_sprites_node_type, falling_back_sprites_users, falling_back_sprites_draw,
     falling_back_sprites_destroy},
    {/*B48*/ 0x11D6E0, 0x11D730, widening_petals_node_type, widening_petals_users, widening_petals_draw,
     anchored_effect_destroy},
    {/*B77*/ 0x130E50, 0x130EA0, wide_spray_node_type, wide_spray_users, wide_spray_draw, sprite_array_effect_destroy},
    {/*B36*/ 0x1173E0, 0x117430, flickering_square_node_type, flickering_square_users, flickering_square_draw,
     material_effect_destroy},
    {/*B12*/ 0x1051B0, 0x105200, sprouting_rings_node_type, sprouting_rings_users, sprouting_rings_draw,
     material_effect_destroy},
    {/*B47*/ 0x11D130, 0x11D180, sinking_petals_node_type, sinking_petals_users, sinking_petals_draw,
     anchored_effect_destroy},
    {/*B28*/ 0x10FF00, 0x10FF50, particle_ball_node_type, particle_ball_users, particle_ball_draw,
     particle_ball_destroy},
    {/*B23*/ 0x10D900, 0x10D950, particle_vent_node_type, particle_vent_users, particle_vent_draw,
     sprite_array_effect_destroy},
    {/*B73*/ 0x12E110, 0x12E1A0, wobbling_ribbon_node_type, wobbling_ribbon_users, wobbling_ribbon_draw,
     wobbling_ribbon_destroy, commanded_effects_base, wobbling_ribbon_prepare},
    {/*B05*/ 0x1016C0, 0x101710, yellow_spark_ring_node_type, yellow_spark_ring_users, yellow_spark_ring_draw,
     yellow_spark_ring_destroy},
    {/*B37*/ 0x1176E0, 0x117730, coloured_ribbons_node_type, coloured_ribbons_users, darkening_ribbons_draw,
     anchored_effect_destroy},
    {/*B34*/ 0x116BB0, 0x116C00, darkening_ribbons_node_type, darkening_ribbons_users, darkening_ribbons_draw,
     anchored_effect_destroy},
    {/*B61*/ 0x125460, 0x1254B0, spreading_sprites_node_type, spreading_sprites_users, spreading_sprites_draw,
     spreading_sprites_destroy},
    {/*B49*/ 0x11DC70, 0x11DCC0, grey_puff_node_type, grey_puff_users, grey_puff_draw, sprite_array_effect_destroy},
    {/*B29*/ 0x110950, 0x1109A0, swelling_shells_node_type, swelling_shells_users, swelling_shells_draw,
     array_effect_destroy},
    {/*B58*/ 0x123A80, 0x123AD0, wide_rising_ring_node_type, wide_rising_ring_users, wide_rising_ring_draw,
     sprite_effect_destroy},
    {/*B44*/ 0x11B0F0, 0x11B140, falling_column_node_type, falling_column_users, falling_column_draw,
     sprite_effect_destroy},
    {/*B13*/ 0x1064E0, 0x106530, tumbling_boxes_node_type, tumbling_boxes_users, tumbling_boxes_draw,
     anchored_effect_destroy},
    {/*B27*/ 0x10F7B0, 0x10F800, turning_squares_node_type, turning_squares_users, turning_squares_draw,
     counted_array_effect_destroy},
    {/*B78*/ 0x133A50, 0x133AA0, wavering_band_node_type, wavering_band_users, wavering_band_draw,
     wavering_band_destroy},
    {/*B56*/ 0x122B60, 0x122BB0, projectile_source_node_type, projectile_source_users, nullptr,
     commanded_effect_destroy},
    {/*B08*/ 0x102B70, 0x102BC0, pulsing_wedges_node_type, pulsing_wedges_users, pulsing_wedges_draw,
     pulsing_wedges_destroy},
    {/*B62*/ 0x125AB0, 0x125B00, bobbing_sprites_node_type, bobbing_sprites_users, bobbing_sprites_draw,
     bobbing_sprites_destroy},
    {/*B02*/ 0xFE800, 0xFE850, beam_flash_node_type, beam_flash_users, beam_flash_draw, material_effect_destroy},
    {/*B03*/ 0xFF4F0, 0xFF540, jagged_bolt_node_type, jagged_bolt_users, jagged_bolt_draw, jagged_bolt_destroy},
    {/*B60*/ 0x124E10, 0x124E60, light_walls_node_type, light_walls_users, light_walls_draw, material_effect_destroy},
    {/*B38*/ 0x1181A0, 0x1181F0, green_rings_node_type, green_rings_users, green_rings_draw, anchored_effect_destroy},
    {/*B51*/ 0x11F840, 0x11F890, reaching_bolts_node_type, reaching_bolts_users, reaching_bolts_draw,
     reaching_bolts_destroy},
    {/*B75*/ 0x12F3F0, 0x12F440, green_ring_light_node_type, green_ring_light_users, green_ring_light_draw,
     green_ring_light_destroy},
    {/*B55*/ 0x122A60, 0x122AB0, white_rings_node_type, white_rings_users, white_rings_draw, material_effect_destroy},
    {/*B25*/ 0x10E650, 0x10E6A0, empty_effect_node_type, empty_effect_users, nullptr, commanded_effect_destroy},
    {/*B81*/ 0x134C10, 0x134C60, rising_smoke_node_type, rising_smoke_users, rising_smoke_draw,
     sprite_array_effect_destroy},
    {/*B76*/ 0x1308C0, 0x130910, ring_seeking_bolts_node_type, ring_seeking_bolts_users, ring_seeking_bolts_draw,
     ring_seeking_bolts_destroy},
    {/*B68*/ 0x12ABC0, 0x12AC10, streaming_glow_node_type, streaming_glow_users, streaming_glow_draw,
     streaming_glow_destroy},
    {/*B16*/ 0x108900, 0x108950, board_light_node_type, board_light_users, board_light_draw, board_light_destroy},
    {/*B84*/ 0x136730, 0x1369D0, ground_flash_node_type, ground_flash_users, ground_flash_draw, ground_flash_destroy,
     commanded_effects_base, ground_flash_prepare},
    {/*B45*/ 0x11B930, 0x11B980, shrinking_glow_node_type, shrinking_glow_users, shrinking_glow_draw,
     streaming_glow_destroy},
    {/*B33*/ 0x115FA0, 0x116120, particle_clouds_node_type, particle_clouds_users, particle_clouds_draw,
     particle_clouds_destroy, particle_clouds},
    {/*B80*/ 0x1346A0, 0x1346F0, upright_bands_node_type, upright_bands_users, upright_bands_draw,
     material_effect_destroy},
    {/*B01*/ 0xFDE40, 0xFDE90, stroke_burst_node_type, stroke_burst_users, stroke_burst_draw,
     counted_array_effect_destroy},
    {/*B86*/ 0x137A80, 0x137AD0, violet_ray_burst_node_type, violet_ray_burst_users, violet_ray_burst_draw,
     violet_ray_burst_destroy},
    {/*B87*/ 0x138380, 0x1383D0, blue_ray_burst_node_type, blue_ray_burst_users, blue_ray_burst_draw,
     violet_ray_burst_destroy},
    {/*B11*/ 0x1045B0, 0x104870, rayed_trough_node_type, rayed_trough_users, rayed_trough_draw, material_effect_destroy,
     commanded_effects_base, rayed_trough_prepare},
    {/*B46*/ 0x11C2D0, 0x11C4E0, light_curtains_node_type, light_curtains_users, light_curtains_draw,
     material_effect_destroy, commanded_effects_base, light_curtains_prepare},
    {/*B26*/ 0x10F180, 0x10F1D0, coloured_particles_node_type, coloured_particles_users, coloured_particles_draw,
     sprite_array_effect_destroy},
    {/*B64*/ 0x1272A0, 0x127300, hoop_ribbons_node_type, hoop_ribbons_users, hoop_ribbons_draw, hoop_ribbons_destroy,
     commanded_effects_base, [] { *hoop_ribbons_count = 0; }},
    {/*B07*/ 0x102180, 0x1021D0, facing_picture_node_type, facing_picture_users, facing_picture_draw,
     commanded_effect_destroy},
    {/*B83*/ 0x135AF0, 0x135B40, arc_whirl_node_type, arc_whirl_users, arc_whirl_draw, counted_array_effect_destroy},
    {/*B67*/ 0x12A480, 0x12A4D0, rayed_flare_node_type, rayed_flare_users, rayed_flare_draw, rayed_flare_destroy},
    {/*B15*/ 0x107810, 0x107A30, coloured_shells_node_type, coloured_shells_users, coloured_shells_draw,
     coloured_shells_destroy},
    {/*B72*/ 0x12CFC0, 0x12D010, warm_rising_ring_node_type, warm_rising_ring_users, warm_rising_ring_draw,
     sprite_effect_destroy},
    {/*B54*/ 0x121E40, 0x121E90, grey_shower_node_type, grey_shower_users, grey_shower_draw,
     sprite_array_effect_destroy},
    {/*B18*/ 0x1092B0, 0x109300, climbing_column_node_type, climbing_column_users, climbing_column_draw,
     sprite_effect_destroy},
    {/*B70*/ 0x12C150, 0x12C1A0, darkening_ring_node_type, darkening_ring_users, darkening_ring_draw,
     material_effect_destroy},
    {/*B14*/ 0x106D40, 0x106D90, ribbon_trail_node_type, ribbon_trail_users, ribbon_trail_draw,
     material_effect_destroy},
    {/*B35*/ 0x116E90, 0, growing_glow_node_type, growing_glow_users, growing_glow_draw, growing_glow_destroy},
    {/*B06*/ 0x101D10, 0x101D60, falling_spark_ring_node_type, falling_spark_ring_users, falling_spark_ring_draw,
     falling_spark_ring_destroy},
    {/*B50*/ 0x11E370, 0x11E3D0, light_strands_node_type, light_strands_users, light_strands_draw,
     light_strands_destroy, commanded_effects_base, [] { *light_strands_count = 0; }},
    {/*B82*/ 0x135120, 0x135170, room_colour_node_type, room_colour_users, room_colour_draw, room_colour_destroy},
    {/*B24*/ 0x10E580, 0x10E5D0, circling_pieces_node_type, circling_pieces_users, circling_pieces_draw,
     anchored_effect_destroy},
};

/// The room colour, light strands, climbing column, grey shower and coloured shells are unregistered before the others.
constexpr u32 first_to_go[] = {0x135170, 0x11E3D0, 0x109300, 0x121E90, 0x107A30};

/// What title code reaches at the addresses of a row.
void register_row(const void* row) {
    // The binding hands the row back as an untyped pointer, the one that bind_rows stored with it.
    // It has to be a Row, since nothing checks the cast.
    effect_class_register(static_cast<const Row*>(row)->effect_class);
    // Does what a return instruction would do on the title's stack: takes off the 4 bytes of the
    // return address that the call pushed. The function has no arguments, so nothing more is to be
    // removed. Without this the stack pointer would be 4 too low after each call.
    g_esp += 4;
}
// The counterpart for a row's unregister address, bound only where that address is not 0.
void unregister_row(const void* row) {
    effect_class_unregister(static_cast<const Row*>(row)->effect_class);
    // As in register_row, takes the return address off the title's stack once the work is done.
    g_esp += 4;
}

// Puts the functions above behind the addresses of all rows that have a class. Each binding keeps
// a pointer to its row, so the rows must stay where they are for as long as title code can call
// them; the two tables do, being static.
bool bind_rows(std::span<const Row> rows) {
    // By reference for a reason: `&row` is stored in the binding and has to point into the table.
    // With a copy it would point to a loop variable that is gone after each round.
    for (const Row& row : rows) {
        // A row without a class must keep the title's own code at its addresses. Bound here, it
        // would send effect_class_register to a null counter.
        if (row.effect_class.node_type) {
            // Made with new because the binding must outlast this function; it is used whenever
            // the address is called later on.
            guest::bind(*new guest::Binding{row.register_address, "effect_class_register", {register_row, &row}});
            // The growing glow has 0 here, which is no address to bind.
            if (row.unregister_address) {
                guest::bind(
                    *new guest::Binding{row.unregister_address, "effect_class_unregister", {unregister_row, &row}});
            }
        }
    }
    // There is no failure to report. The value exists only so that the initialiser of are_bound
    // can call this function.
    return true;
}

// Nobody reads this constant; its initialiser is what counts, as it binds both tables during
// static initialisation. It has to stay below them: within a source file such objects are
// initialised in the order of their definition, and bind_rows reads the finished rows.
[[maybe_unused]] const bool are_bound = bind_rows(scenery_rows) && bind_rows(commanded_rows);

// Calls a title function by its address, whether a row of this table is bound there or the title's
// own code still stands there. 0 is passed over, which the growing glow needs: it is registered
// with each round but never unregistered here, so its counter stays above 0 and later rounds keep
// its node type.
void call(u32 address) {
    if (address) {
        Original<void()>{address}();
    }
}

// Adds the entries one by one in table order. The pointer knows no length, so `count` has to be
// that of the table; a larger one would list whatever lies behind it.
void list_names(Ptr<EffectNameEntry> names, int count) {
    for (int i = 0; i < count; ++i) {
        effect_name_list_add(names + i);
    }
}

/// A class that the game does not have.
struct OwnClass : EffectNameEntry {
    // Kept because such a class has no row and no fixed place for its node type, and
    // commanded_effects_unregister needs the number to give it back.
    u32 node_type;
    // Part of the same block as the entry, so that the name lives exactly as long as the entry
    // that points to it. It holds 63 characters and the closing zero.
    char text[64];  // the name's
};
// The classes added since commanded effects were last registered. Each pointer owns its block in
// the title's heap until commanded_effects_unregister frees it.
std::vector<Ptr<OwnClass>> own_classes;

}  // namespace

/// Names and create routines of the scenery's effects.
constexpr Array<EffectNameEntry, 12> scenery_effect_names{0x21ADD0};

// Registers the classes first and lists the names after that, so a name can be found only when the
// classes already have their node types.
GUEST_FUNCTION(sub_000E4E70, scenery_effects_register);
void scenery_effects_register() {
    for (const Row& row : scenery_rows) {
        // Goes through the address and not straight to effect_class_register, so that A02 and A11,
        // whose class is empty, are registered in the same loop.
        call(row.register_address);
    }
    // The length of the name table, not the number of rows: there are 12 names for 10 classes. A
    // new row alone does not change it.
    list_names(scenery_effect_names, 12);
}

// Goes through the rows backwards, so the class registered last is the first to go.
GUEST_FUNCTION(sub_000E4ED0, scenery_effects_unregister);
void scenery_effects_unregister() {
    // The index is unsigned, so it is tested before it is lowered: it starts at 10, the body sees
    // 9 down to 0, and the test ends the loop at 0. A condition of `i >= 0` would always hold.
    for (std::size_t i = std::size(scenery_rows); i-- > 0;) {
        call(scenery_rows[i].unregister_address);
    }
}

// Has to run before any effect_class_add_own of the same round, because it empties the list in
// which those classes are remembered.
GUEST_FUNCTION(sub_0013CB90, commanded_effects_register);
void commanded_effects_register() {
    // Only forgets the pointers; it frees nothing and takes no name off the list. After
    // commanded_effects_unregister the list is empty anyway. A class added before this call would
    // no longer be found when the round ends.
    own_classes.clear();
    // Taken before the first class and given back by commanded_effects_unregister after the last
    // one, so what the commanded classes share is there all the while.
    commanded_effects_acquire();
    for (const Row& row : commanded_rows) {
        call(row.register_address);
    }
    // Again the length of the name table: 106 names for 87 rows, so names and classes do not pair
    // up one to one.
    list_names(commanded_effect_names, 106);
}

// Adds a class without a row: it gets a name entry in the title's heap and a node type, which is
// returned for creating its effects. There is no counter and no search for an equal name, so each
// call makes another entry, even for the same name. The class lasts until
// commanded_effects_unregister.
u32 effect_class_add_own(const char* name, AnyCallback create, AnyCallback draw, AnyCallback destroy) {
    const auto own = heap_new<OwnClass>();
    // Without memory the caller gets the plain node type. No name is listed and nothing is
    // remembered, so there is nothing to undo later, and the class cannot be found by its name.
    if (!own) {
        return *plain_node_type;
    }
    // The name is copied, so the caller's string may go away afterwards. Longer names are cut: of
    // 70 characters the first 63 remain, followed by the closing zero.
    std::snprintf(own->text, sizeof(own->text), "%s", name);
    // Points into the entry's own block, and to the copy rather than to the argument, since the
    // entry needs a pointer that title code can follow.
    own->name = Ptr<char>::of(*own->text);
    own->create = create.as<Ptr<EffectObject>(Ptr<char>)>();
    effect_name_list_add(own);
    // From here on the entry will be taken off the list and freed by commanded_effects_unregister;
    // the caller must not free it.
    own_classes.push_back(own);
    // The number is stored and returned in one step: the entry needs it for node_type_release, the
    // caller for its create function.
    return own->node_type = node_type_register({.draw = draw, .destroy = destroy.as<void(Ptr<SceneFrame>)>()});
}

// Takes everything down in four steps: the added classes, the rows in first_to_go, the remaining
// rows in table order, and last what all commanded effects share.
GUEST_FUNCTION(sub_0013CD70, commanded_effects_unregister);
void commanded_effects_unregister() {
    for (const Ptr<OwnClass> own : own_classes) {
        // The name has to leave the list before its block is freed, or the list would go on
        // through memory that is no longer the entry's. The node type is read from the same block,
        // so heap_free comes last.
        effect_name_list_remove(own);
        node_type_release(own->node_type);
        heap_free(own);
    }
    // The pointers are dead after the loop. Emptying the list keeps a second call from freeing
    // them again.
    own_classes.clear();
    // These are called by address in the order of that list, which differs from their order in the
    // table.
    for (const u32 address : first_to_go) {
        call(address);
    }
    for (const Row& row : commanded_rows) {
        // Leaves out the rows that were just called. A second call would lower their counters
        // twice for one registration: at 2, the class would fall to 0 and vanish while another
        // user still counts on it. The growing glow's 0 is not in first_to_go and gets through
        // here, but `call` passes over it.
        if (std::ranges::find(first_to_go, row.unregister_address) == std::end(first_to_go)) {
            call(row.unregister_address);
        }
    }
    // Last, because the classes above may still need the shared things while they are
    // unregistered.
    commanded_effects_release();
}

}  // namespace title
