// The table of all effect classes.
//
// A class that is written needs no change here: a row names its functions, and those of the title without a body are
// called in the same way. Only what a class makes for all its effects together is asked for here, with its first user.
#include "title/effects/classes/effect_class_registry.h"

#include <algorithm>
#include <iterator>

#include "title/effects/classes/effect_a02_particle_fountain.h"
#include "title/effects/classes/effect_a03_flickering_points.h"
#include "title/effects/classes/effect_a04_launchers.h"
#include "title/effects/classes/effect_a05_winged_motes.h"
#include "title/effects/classes/effect_a06_ground_sprites.h"
#include "title/effects/classes/effect_a07_marked_points.h"
#include "title/effects/classes/effect_a08_drifting_sprites.h"
#include "title/effects/classes/effect_a09_falling_sprites.h"
#include "title/effects/classes/effect_a10_shared_empty.h"
#include "title/effects/classes/effect_a11_flip_books.h"
#include "title/effects/classes/effect_b01_stroke_burst.h"
#include "title/effects/classes/effect_b02_beam_flash.h"
#include "title/effects/classes/effect_b03_jagged_bolts.h"
#include "title/effects/classes/effect_b04_unlock_spell_glow.h"
#include "title/effects/classes/effect_b05_yellow_spark_ring.h"
#include "title/effects/classes/effect_b06_falling_spark_ring.h"
#include "title/effects/classes/effect_b07_facing_square.h"
#include "title/effects/classes/effect_b08_pulsing_wedges.h"
#include "title/effects/classes/effect_b09_swelling_sprites.h"
#include "title/effects/classes/effect_b10_fire_spell_ball.h"
#include "title/effects/classes/effect_b11_rayed_trough.h"
#include "title/effects/classes/effect_b12_upright_rings.h"
#include "title/effects/classes/effect_b13_tumbling_boxes.h"
#include "title/effects/classes/effect_b14_ribbon_trail.h"
#include "title/effects/classes/effect_b15_coloured_shells.h"
#include "title/effects/classes/effect_b16_board_square_light.h"
#include "title/effects/classes/effect_b17_grey_spray.h"
#include "title/effects/classes/effect_b18_climbing_column.h"
#include "title/effects/classes/effect_b19_cutting_spell_star.h"
#include "title/effects/classes/effect_b19_cutting_spell_star_drawing.h"
#include "title/effects/classes/effect_b20_growing_streak.h"
#include "title/effects/classes/effect_b21_spinning_bands.h"
#include "title/effects/classes/effect_b22_fading_trail.h"
#include "title/effects/classes/effect_b23_particle_disc.h"
#include "title/effects/classes/effect_b24_circling_pieces.h"
#include "title/effects/classes/effect_b25_empty.h"
#include "title/effects/classes/effect_b26_coloured_particles.h"
#include "title/effects/classes/effect_b27_turning_squares.h"
#include "title/effects/classes/effect_b28_particle_ball.h"
#include "title/effects/classes/effect_b29_swelling_shells.h"
#include "title/effects/classes/effect_b30_light_burst.h"
#include "title/effects/classes/effect_b30_light_burst_drawing.h"
#include "title/effects/classes/effect_b31_striking_ring.h"
#include "title/effects/classes/effect_b32_circling_swarm.h"
#include "title/effects/classes/effect_b33_particle_clouds.h"
#include "title/effects/classes/effect_b33_particle_clouds_kinds.h"
#include "title/effects/classes/effect_b34_winding_ribbons.h"
#include "title/effects/classes/effect_b35_growing_glow.h"
#include "title/effects/classes/effect_b36_flickering_square.h"
#include "title/effects/classes/effect_b37_coloured_ribbons.h"
#include "title/effects/classes/effect_b38_green_rings.h"
#include "title/effects/classes/effect_b39_knock_back_cloud.h"
#include "title/effects/classes/effect_b40_falling_back_sprites.h"
#include "title/effects/classes/effect_b41_lobbed_bolt_source.h"
#include "title/effects/classes/effect_b42_white_square.h"
#include "title/effects/classes/effect_b43_fire_spell_charge.h"
#include "title/effects/classes/effect_b43_fire_spell_charge_drawing.h"
#include "title/effects/classes/effect_b44_falling_column.h"
#include "title/effects/classes/effect_b45_shrinking_glow.h"
#include "title/effects/classes/effect_b46_light_curtains.h"
#include "title/effects/classes/effect_b47_sinking_petals.h"
#include "title/effects/classes/effect_b48_widening_petals.h"
#include "title/effects/classes/effect_b49_grey_puff.h"
#include "title/effects/classes/effect_b50_light_strands.h"
#include "title/effects/classes/effect_b51_branching_bolts.h"
#include "title/effects/classes/effect_b52_spark_glow.h"
#include "title/effects/classes/effect_b53_radiant_light.h"
#include "title/effects/classes/effect_b53_radiant_light_drawing.h"
#include "title/effects/classes/effect_b54_grey_shower.h"
#include "title/effects/classes/effect_b55_white_rings.h"
#include "title/effects/classes/effect_b56_projectile_source.h"
#include "title/effects/classes/effect_b57_light_domes.h"
#include "title/effects/classes/effect_b58_rising_ring.h"
#include "title/effects/classes/effect_b59_flying_rays.h"
#include "title/effects/classes/effect_b60_light_walls.h"
#include "title/effects/classes/effect_b61_spreading_sprites.h"
#include "title/effects/classes/effect_b62_bobbing_sprites.h"
#include "title/effects/classes/effect_b63_sparkle_ball.h"
#include "title/effects/classes/effect_b64_hoop_ribbons.h"
#include "title/effects/classes/effect_b65_light_beams.h"
#include "title/effects/classes/effect_b66_banded_ring.h"
#include "title/effects/classes/effect_b67_rayed_flare.h"
#include "title/effects/classes/effect_b68_streaming_glow.h"
#include "title/effects/classes/effect_b69_spell_glow.h"
#include "title/effects/classes/effect_b70_darkening_ring.h"
#include "title/effects/classes/effect_b71_spell_cloud.h"
#include "title/effects/classes/effect_b72_endless_rising_ring.h"
#include "title/effects/classes/effect_b73_wobbling_ribbon.h"
#include "title/effects/classes/effect_b74_two_colour_glow.h"
#include "title/effects/classes/effect_b75_green_ring_light.h"
#include "title/effects/classes/effect_b76_bolts_to_green_rings.h"
#include "title/effects/classes/effect_b77_fading_sprites.h"
#include "title/effects/classes/effect_b78_wavering_band.h"
#include "title/effects/classes/effect_b79_radiant_light_colours.h"
#include "title/effects/classes/effect_b80_upright_bands.h"
#include "title/effects/classes/effect_b81_rising_particles.h"
#include "title/effects/classes/effect_b82_room_colour.h"
#include "title/effects/classes/effect_b83_turning_arcs.h"
#include "title/effects/classes/effect_b84_ground_flash.h"
#include "title/effects/classes/effect_b85_flickering_glow.h"
#include "title/effects/classes/effect_b86_ray_burst.h"
#include "title/effects/classes/effect_b87_dense_ray_burst.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_names.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_frame.h"
#include "title/system/empty_handler.h"

namespace title {

// Registers a class for one more user. The first user does the work in a fixed order: the base is
// acquired, the node type is registered and stored through node_type, then the class prepares what
// its effects share. Further users only raise the count, so calls must be paired with
// effect_class_unregister.
void effect_class_register(const EffectClass& effect_class) {
    // The test sees the count from before the increment. With no users, 0 > 0 fails, the count
    // becomes 1 and the registration goes on; the next call sees 1, leaves 2 behind and returns.
    if ((*effect_class.users)++ > 0) {
        return;
    }
    // The base comes first, so that it is ready when the class gets its node type. For B79 this
    // call leads through the bound address of B53 back into this function, which then counts a
    // user for B53. A base without an acquire function is passed over.
    if (effect_class.base.acquire) {
        effect_class.base.acquire();
    }
    *effect_class.node_type =
        node_type_register({.draw = AnyCallback{effect_class.draw.address()},
                            .destroy = Callback<void(Ptr<SceneFrame>)>{effect_class.destroy.address()}});
    // Runs last, when the node type is already stored. It runs again if the class is registered
    // anew after its last user has gone, so a prepare function must cope with repeated calls; the
    // ones written in the tables as lambdas just set a counter back to 0.
    if (effect_class.prepare) {
        effect_class.prepare();
    }
}

// Takes one user off a class and undoes the registration when the last one goes. Nothing is done
// here to match prepare.
void effect_class_unregister(const EffectClass& effect_class) {
    // The zero test must stay in front: the count is unsigned, and taking 1 from 0 would wrap it
    // to 4294967295. From 2 the count falls to 1 and the function returns; from 1 it falls to 0
    // and the release below follows.
    if (*effect_class.users == 0 || --*effect_class.users > 0) {
        return;
    }
    // The reverse of the order in effect_class_register: the node type goes while the base is
    // still held, and the base is given up last.
    node_type_release(*effect_class.node_type);
    if (effect_class.base.release) {
        effect_class.base.release();
    }
}

namespace {

/// A class and the two addresses at which the title's code registers and unregisters it.
struct Row {
    // Used twice: bind_rows attaches register_row to this address, and the init functions call the
    // address itself. A row therefore works the same way whether or not its effect_class is filled
    // in.
    u32 register_address;
    u32 unregister_address;    // 0: the class stays registered
    EffectClass effect_class;  // empty while the title's own code still does it
};

// Class B79 is class B53 with more colours.
constexpr Original<void()> register_b53{0x121880}, unregister_b53{0x1218D0};
// Acquiring this base is the same as registering B53 once more, as these are the addresses of the
// B53 row. After effect_class_register_all has run from a clean start, B53 has two users, its own
// row and B79. On the way down its own row leaves 1, and the release by B79 brings it to 0, so B53
// outlives B79.
constexpr EffectClassBase class_b53{[] { register_b53(); }, [] { unregister_b53(); }};

// Only the row of B33 uses this base. It is acquired before the node type of B33 is registered and
// released after that node type is.
constexpr EffectClassBase particle_clouds{particle_clouds_acquire, particle_clouds_release};

// In the order in which a level registers them.
const Row family_a_rows[] = {
    {0xF99D0, 0xF9A20, effect_a09_node_type, effect_a09_users, effect_a09_draw, effect_a09_destroy, no_base},
    {0xF8340, 0xF8390, effect_a05_node_type, effect_a05_users, effect_a05_draw, effect_a05_destroy, no_base},
    {0xF9B70, 0xF9BC0, effect_a10_node_type, effect_a10_users, nullptr, effect_a10_destroy, no_base,
     [] { *effect_a10_references = 0; }},
    {0xF61F0, 0xF6240},
    {0xFC5D0, 0xFC6A0},
    {0xF6AE0, 0xF6B40, effect_a03_node_type, effect_a03_users, effect_a03_draw, effect_a03_destroy, no_base,
     [] { *effect_a03_count = 0; }},
    {0xF6FA0, 0xF6FF0, effect_a04_node_type, effect_a04_users, empty_handler, effect_object_destroy, no_base},
    {0xF92B0, 0xF9300, effect_a08_node_type, effect_a08_users, effect_a08_draw, effect_a08_destroy, no_base},
    {0xF86B0, 0xF8700, effect_a06_node_type, effect_a06_users, effect_a06_draw, effect_a06_destroy, no_base},
    {0xF8AF0, 0xF8B40, effect_a07_node_type, effect_a07_users, effect_a07_draw, effect_a07_destroy, no_base},
};
// Registration follows this order, and so does unregistration except for the classes in
// first_to_go. Classes may share functions, as B37 draws with effect_b34_draw and B87 is destroyed
// by effect_b86_destroy, but each row has its own node type and user count. A row with a prepare
// function has to spell out its base, because the base stands before it in EffectClass. A null
// draw function marks a class that has nothing to draw itself, such as B41.
const Row family_b_rows[] = {
    {0x121880, 0x1218D0, effect_b53_node_type, effect_b53_users, effect_b53_draw, effect_b53_destroy},
    {0x133D80, 0x133DD0, effect_b79_node_type, effect_b79_users, effect_b79_draw, effect_b79_destroy, class_b53},
    {0x1124D0, 0x112520, effect_b30_node_type, effect_b30_users, effect_b30_draw, effect_b30_destroy},
    {0x12EA30, 0x12EA80, effect_b74_node_type, effect_b74_users, effect_b74_draw, effect_b74_destroy},
    {0x128BA0, 0x128BF0, effect_b65_node_type, effect_b65_users, effect_b65_draw, effect_b65_destroy},
    {0x118830, 0x118880, effect_b39_node_type, effect_b39_users, effect_b39_draw, effect_b39_destroy},
    {0x11AD50, 0x11ADA0, effect_b43_node_type, effect_b43_users, effect_b43_draw, effect_b43_destroy},
    {0x103950, 0x1039A0, effect_b10_node_type, effect_b10_users, effect_b10_draw, effect_b10_destroy},
    {0x124400, 0x124450, effect_b59_node_type, effect_b59_users, effect_b59_draw, array_effect_destroy},
    {0x10A910, 0x10A960, effect_b19_node_type, effect_b19_users, effect_b19_draw, effect_b19_destroy},
    {0x100040, 0x100090, effect_b04_node_type, effect_b04_users, effect_b04_draw, effect_b04_destroy},
    {0x12BB30, 0x12BB80, effect_b69_node_type, effect_b69_users, effect_b69_draw, effect_b69_destroy},
    {0x112AC0, 0x112B10, effect_b31_node_type, effect_b31_users, effect_b31_draw, material_effect_destroy},
    {0x103000, 0x103050, effect_b09_node_type, effect_b09_users, effect_b09_draw, sprite_array_effect_destroy},
    {0x11FF40, 0x11FF90, effect_b52_node_type, effect_b52_users, effect_b52_draw, effect_b52_destroy},
    {0x126130, 0x126180, effect_b63_node_type, effect_b63_users, effect_b63_draw, effect_b28_destroy},
    {0x129680, 0x1296D0, effect_b66_node_type, effect_b66_users, effect_b66_draw, material_effect_destroy},
    {0x1194E0, 0x119530, effect_b42_node_type, effect_b42_users, effect_b42_draw, material_effect_destroy},
    {0x118FB0, 0x119000, effect_b41_node_type, effect_b41_users, nullptr, commanded_effect_destroy},
    {0x137120, 0x137170, effect_b85_node_type, effect_b85_users, effect_b85_draw, effect_b85_destroy},
    {0x108DF0, 0x108E40, effect_b17_node_type, effect_b17_users, effect_b17_draw, sprite_array_effect_destroy},
    {0x123640, 0x123690, effect_b57_node_type, effect_b57_users, effect_b57_draw, material_effect_destroy},
    {0x12CAB0, 0x12CB00, effect_b71_node_type, effect_b71_users, effect_b71_draw, effect_b71_destroy},
    {0x10C380, 0x10C3D0, effect_b21_node_type, effect_b21_users, effect_b21_draw, effect_b21_destroy},
    {0x10CD90, 0x10CDE0, effect_b22_node_type, effect_b22_users, effect_b22_draw, array_effect_destroy},
    {0x113850, 0x1138A0, effect_b32_node_type, effect_b32_users, effect_b32_draw, anchored_effect_destroy},
    {0x10B300, 0x10B4B0, effect_b20_node_type, effect_b20_users, effect_b20_draw, material_effect_destroy},
    {0x118ED0, 0x118F20, effect_b40_node_type, effect_b40_users, effect_b40_draw, effect_b40_destroy},
    {0x11D6E0, 0x11D730, effect_b48_node_type, effect_b48_users, effect_b48_draw, anchored_effect_destroy},
    {0x130E50, 0x130EA0, effect_b77_node_type, effect_b77_users, effect_b77_draw, sprite_array_effect_destroy},
    {0x1173E0, 0x117430, effect_b36_node_type, effect_b36_users, effect_b36_draw, material_effect_destroy},
    {0x1051B0, 0x105200, effect_b12_node_type, effect_b12_users, effect_b12_draw, material_effect_destroy},
    {0x11D130, 0x11D180, effect_b47_node_type, effect_b47_users, effect_b47_draw, anchored_effect_destroy},
    {0x10FF00, 0x10FF50, effect_b28_node_type, effect_b28_users, effect_b28_draw, effect_b28_destroy},
    {0x10D900, 0x10D950, effect_b23_node_type, effect_b23_users, effect_b23_draw, sprite_array_effect_destroy},
    {0x12E110, 0x12E1A0, effect_b73_node_type, effect_b73_users, effect_b73_draw, effect_b73_destroy, family_b,
     effect_b73_prepare},
    {0x1016C0, 0x101710, effect_b05_node_type, effect_b05_users, effect_b05_draw, effect_b05_destroy},
    {0x1176E0, 0x117730, effect_b37_node_type, effect_b37_users, effect_b34_draw, anchored_effect_destroy},
    {0x116BB0, 0x116C00, effect_b34_node_type, effect_b34_users, effect_b34_draw, anchored_effect_destroy},
    {0x125460, 0x1254B0, effect_b61_node_type, effect_b61_users, effect_b61_draw, effect_b61_destroy},
    {0x11DC70, 0x11DCC0, effect_b49_node_type, effect_b49_users, effect_b49_draw, sprite_array_effect_destroy},
    {0x110950, 0x1109A0, effect_b29_node_type, effect_b29_users, effect_b29_draw, array_effect_destroy},
    {0x123A80, 0x123AD0, effect_b58_node_type, effect_b58_users, effect_b58_draw, sprite_effect_destroy},
    {0x11B0F0, 0x11B140, effect_b44_node_type, effect_b44_users, effect_b44_draw, sprite_effect_destroy},
    {0x1064E0, 0x106530, effect_b13_node_type, effect_b13_users, effect_b13_draw, anchored_effect_destroy},
    {0x10F7B0, 0x10F800, effect_b27_node_type, effect_b27_users, effect_b27_draw, counted_array_effect_destroy},
    {0x133A50, 0x133AA0, effect_b78_node_type, effect_b78_users, effect_b78_draw, effect_b78_destroy},
    {0x122B60, 0x122BB0, effect_b56_node_type, effect_b56_users, nullptr, commanded_effect_destroy},
    {0x102B70, 0x102BC0, effect_b08_node_type, effect_b08_users, effect_b08_draw, effect_b08_destroy},
    {0x125AB0, 0x125B00, effect_b62_node_type, effect_b62_users, effect_b62_draw, effect_b62_destroy},
    {0xFE800, 0xFE850, effect_b02_node_type, effect_b02_users, effect_b02_draw, material_effect_destroy},
    {0xFF4F0, 0xFF540, effect_b03_node_type, effect_b03_users, effect_b03_draw, effect_b03_destroy},
    {0x124E10, 0x124E60, effect_b60_node_type, effect_b60_users, effect_b60_draw, material_effect_destroy},
    {0x1181A0, 0x1181F0, effect_b38_node_type, effect_b38_users, effect_b38_draw, anchored_effect_destroy},
    {0x11F840, 0x11F890, effect_b51_node_type, effect_b51_users, effect_b51_draw, effect_b51_destroy},
    {0x12F3F0, 0x12F440, effect_b75_node_type, effect_b75_users, effect_b75_draw, effect_b75_destroy},
    {0x122A60, 0x122AB0, effect_b55_node_type, effect_b55_users, effect_b55_draw, material_effect_destroy},
    {0x10E650, 0x10E6A0, effect_b25_node_type, effect_b25_users, nullptr, commanded_effect_destroy},
    {0x134C10, 0x134C60, effect_b81_node_type, effect_b81_users, effect_b81_draw, sprite_array_effect_destroy},
    {0x1308C0, 0x130910, effect_b76_node_type, effect_b76_users, effect_b76_draw, effect_b76_destroy},
    {0x12ABC0, 0x12AC10, effect_b68_node_type, effect_b68_users, effect_b68_draw, effect_b68_destroy},
    {0x108900, 0x108950, effect_b16_node_type, effect_b16_users, effect_b16_draw, effect_b16_destroy},
    {0x136730, 0x1369D0, effect_b84_node_type, effect_b84_users, effect_b84_draw, effect_b84_destroy, family_b,
     effect_b84_prepare},
    {0x11B930, 0x11B980, effect_b45_node_type, effect_b45_users, effect_b45_draw, effect_b68_destroy},
    {0x115FA0, 0x116120, effect_b33_node_type, effect_b33_users, effect_b33_draw, effect_b33_destroy, particle_clouds},
    {0x1346A0, 0x1346F0, effect_b80_node_type, effect_b80_users, effect_b80_draw, material_effect_destroy},
    {0xFDE40, 0xFDE90, effect_b01_node_type, effect_b01_users, effect_b01_draw, counted_array_effect_destroy},
    {0x137A80, 0x137AD0, effect_b86_node_type, effect_b86_users, effect_b86_draw, effect_b86_destroy},
    {0x138380, 0x1383D0, effect_b87_node_type, effect_b87_users, effect_b87_draw, effect_b86_destroy},
    {0x1045B0, 0x104870, effect_b11_node_type, effect_b11_users, effect_b11_draw, material_effect_destroy, family_b,
     effect_b11_prepare},
    {0x11C2D0, 0x11C4E0, effect_b46_node_type, effect_b46_users, effect_b46_draw, material_effect_destroy, family_b,
     effect_b46_prepare},
    {0x10F180, 0x10F1D0, effect_b26_node_type, effect_b26_users, effect_b26_draw, sprite_array_effect_destroy},
    {0x1272A0, 0x127300, effect_b64_node_type, effect_b64_users, effect_b64_draw, effect_b64_destroy, family_b,
     [] { *effect_b64_count = 0; }},
    {0x102180, 0x1021D0, effect_b07_node_type, effect_b07_users, effect_b07_draw, commanded_effect_destroy},
    {0x135AF0, 0x135B40, effect_b83_node_type, effect_b83_users, effect_b83_draw, counted_array_effect_destroy},
    {0x12A480, 0x12A4D0, effect_b67_node_type, effect_b67_users, effect_b67_draw, effect_b67_destroy},
    {0x107810, 0x107A30, effect_b15_node_type, effect_b15_users, effect_b15_draw, effect_b15_destroy},
    {0x12CFC0, 0x12D010, effect_b72_node_type, effect_b72_users, effect_b72_draw, sprite_effect_destroy},
    {0x121E40, 0x121E90, effect_b54_node_type, effect_b54_users, effect_b54_draw, sprite_array_effect_destroy},
    {0x1092B0, 0x109300, effect_b18_node_type, effect_b18_users, effect_b18_draw, sprite_effect_destroy},
    {0x12C150, 0x12C1A0, effect_b70_node_type, effect_b70_users, effect_b70_draw, material_effect_destroy},
    {0x106D40, 0x106D90, effect_b14_node_type, effect_b14_users, effect_b14_draw, material_effect_destroy},
    {0x116E90, 0, effect_b35_node_type, effect_b35_users, effect_b35_draw, effect_b35_destroy},
    {0x101D10, 0x101D60, effect_b06_node_type, effect_b06_users, effect_b06_draw, effect_b06_destroy},
    {0x11E370, 0x11E3D0, effect_b50_node_type, effect_b50_users, effect_b50_draw, effect_b50_destroy, family_b,
     [] { *effect_b50_count = 0; }},
    {0x135120, 0x135170, effect_b82_node_type, effect_b82_users, effect_b82_draw, effect_b82_destroy},
    {0x10E580, 0x10E5D0, effect_b24_node_type, effect_b24_users, effect_b24_draw, anchored_effect_destroy},
};

/// Classes B82, B50, B18, B54 and B15 are unregistered before the others.
constexpr u32 first_to_go[] = {0x135170, 0x11E3D0, 0x109300, 0x121E90, 0x107A30};

/// What title code reaches at the addresses of a row.
void register_row(const void* row) {
    // The pointer is the one that bind_rows stored in the binding, the address of a Row in one of
    // the two tables, so the cast gives back its real type.
    effect_class_register(static_cast<const Row*>(row)->effect_class);
    // Stands in for the return instruction of the replaced function. It takes no arguments, so
    // only the 4-byte return address has to leave the guest stack; without this line the stack
    // pointer would be 4 bytes too low after each call.
    g_esp += 4;
}
void unregister_row(const void* row) {
    // As in register_row, the pointer leads to the table row, so both bindings of a row work on
    // the same user count.
    effect_class_unregister(static_cast<const Row*>(row)->effect_class);
    // Pops the 4-byte return address, as in register_row.
    g_esp += 4;
}

// Attaches the native functions to the addresses of a table, up to two for each row. The bindings
// keep pointers into the table, so the span must refer to rows that live as long as the program,
// not to a temporary list.
bool bind_rows(std::span<const Row> rows) {
    // The loop variable has to be a reference. The address of a copy would be stored in the
    // binding and dangle as soon as the loop moved on.
    for (const Row& row : rows) {
        // A row with nothing but addresses, such as the one for 0xF61F0, has a null node_type. It
        // gets no binding, and a call to its address still runs the title's own code.
        if (row.effect_class.node_type) {
            // Allocated with new and not deleted here, since the binding has to serve calls long
            // after this loop. The braces pair the handler with the row it is to receive, which
            // lets one function serve the whole table.
            guest::bind(*new guest::Binding{row.register_address, "effect_class_register", {register_row, &row}});
            // B35 has 0 here, which is no address to bind; it gets a binding for registering only.
            if (row.unregister_address) {
                guest::bind(
                    *new guest::Binding{row.unregister_address, "effect_class_unregister", {unregister_row, &row}});
            }
        }
    }
    // The result carries no news of success. It exists so that the calls can initialise a variable
    // and be joined with &&.
    return true;
}

// Its initialiser does the binding during static initialisation, before the init functions below
// can use the addresses. It must stay below both tables, because variables of one file are
// initialised in the order of their definitions. The first call returns true, so && goes on to the
// second table. Nothing reads the value.
[[maybe_unused]] const bool are_bound = bind_rows(family_a_rows) && bind_rows(family_b_rows);

// Goes through the guest address instead of calling effect_class_register directly. That way a
// filled row reaches register_row or unregister_row through its binding, and an empty row reaches
// the title's code, with no distinction needed in the loops.
void call(u32 address) {
    // Zero means there is nothing to call, as for the unregister address of B35.
    if (address) {
        Original<void()>{address}();
    }
}

// Adds entries to the effect name list one by one, in the order of the table. The list is given a
// pointer to each entry, and the count is taken on trust, so it must not exceed the length of the
// table.
void list_names(Ptr<EffectNameEntry> names, int count) {
    for (int i = 0; i < count; ++i) {
        effect_name_list_add(names + i);
    }
}

}  // namespace

// Registers the classes of family A from the first row to the last and then lists their names, so
// that a name is added only when the classes are in place.
GUEST_FUNCTION(sub_000E4E70, effect_family_a_init)
void effect_family_a_init() {
    for (const Row& row : family_a_rows) {
        call(row.register_address);
    }
    // The 12 counts entries of effect_family_a_names, not classes: the table above has ten rows.
    // It has to be changed by hand together with the name table.
    list_names(effect_family_a_names, 12);
}

// Undoes the registrations of effect_family_a_init in reverse order, so the class registered last
// goes first.
GUEST_FUNCTION(sub_000E4ED0, effect_family_a_shutdown)
void effect_family_a_shutdown() {
    // The index is unsigned, so it is tested before it is lowered; a condition such as i >= 0
    // would hold forever. With ten rows the body sees 9 down to 0, which calls 0xF8B40 first and
    // 0xF9A20 last.
    for (std::size_t i = std::size(family_a_rows); i-- > 0;) {
        call(family_a_rows[i].unregister_address);
    }
}

// Brings up family B: the family itself first, then its classes in table order, then the names. It
// is the counterpart of effect_class_unregister_all, which gives the family back.
GUEST_FUNCTION(sub_0013CB90, effect_class_register_all)
void effect_class_register_all() {
    // Holds the family for as long as the classes are registered, apart from what single classes
    // acquire through their own base.
    effect_family_b_acquire();
    for (const Row& row : family_b_rows) {
        call(row.register_address);
    }
    // Here too the number is the count of entries in the name table, not of rows, and must be kept
    // in step with that table.
    list_names(effect_class_names, 106);
}

// Unregisters family B in two passes, first the classes of first_to_go and then the remaining
// rows. Unlike family A, the second pass runs forwards through the table, in the order of
// registration.
GUEST_FUNCTION(sub_0013CD70, effect_class_unregister_all)
void effect_class_unregister_all() {
    // The order of the list counts, not that of the table: B82 goes first although its row is next
    // to last, and B15 goes last of the five.
    for (const u32 address : first_to_go) {
        call(address);
    }
    for (const Row& row : family_b_rows) {
        // Leaves out what the first pass has already unregistered. A second call would take
        // another user off the class, and a class with two users would lose its node type while
        // one of them still needed it. The 0 of B35 is not in the list, so it gets as far as call,
        // which ignores it.
        if (std::ranges::find(first_to_go, row.unregister_address) == std::end(first_to_go)) {
            call(row.unregister_address);
        }
    }
    // Comes after the last row, so the family is still held while classes release their node types
    // and bases.
    effect_family_b_release();
}

}  // namespace title
