// Clouds of particles, which their emitters move by themselves.
#include "title/effects/classes/effect_b33_particle_clouds.h"

#include "title/effects/classes/effect_b33_particle_clouds_texts.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/particles/particle_panel.h"
#include "title/effects/placed_points.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"

namespace title {

// Fourteen creators share one template that takes a row of the table, makes the effect and gives
// it a particle panel. Start and stop commands go on to the emitter of that panel; other commands,
// the value and a null emitter have no effect. A panel that turns with its effect hangs on it in
// the scene, while the others are drawn here at the effect's place.
static void effect_b33_command(Ptr<EffectB33> effect, EffectCommand command, f32) {
    const Ptr<ParticleEmitter> emitter = particle_panel_emitter(effect->panel);
    if (emitter && command == EffectCommands::start) {
        particle_emitter_start(emitter);
    } else if (emitter && command == EffectCommands::stop) {
        particle_emitter_stop(emitter);
    }
}
GUEST_FUNCTION(sub_00115920, effect_b33_command)

namespace {

/// How a kind of particles is shown.
struct Cloud {
    Ptr<char> kind;
    Ptr<char> texture = sparkle_name;
    bool adds = false;
    u32 particle_count = 50;
    bool turns = true;    // with the effect; else only its place counts
    bool starts = false;  // by itself
};

// The position of a row is its creator's number less one: number 9 reads clouds[8], with the glow
// texture, adding, 150 particles and no turning. A row put in the middle would shift all later
// creators to another kind.
constexpr Cloud clouds[] = {
    {particle_kind_1_name},
    {particle_kind_2_name},
    {particle_kind_3_name},
    {particle_kind_4_name},
    {.kind = particle_kind_5_name, .starts = true},
    {particle_kind_6_name, glow_texture_name, true},
    {particle_kind_7_name},
    {particle_kind_8_name},
    {particle_kind_9_name, glow_texture_name, true, 150, false},
    {particle_kind_10_name, glow_texture_name, true, 150, false},
    {particle_kind_11_name},
    {.kind = particle_kind_12_name, .starts = true},
    {particle_kind_13_name},
    {particle_kind_14_name},
};

}  // namespace

/// Creates an effect that shows a kind of particles, counted from 1.
template <int number>
static Ptr<EffectB33> effect_b33_create(Ptr<char> name) {
    // A number outside 1 to 14 does not compile, as the reference must be a constant expression.
    constexpr const Cloud& cloud = clouds[number - 1];
    const auto effect = effect_create<EffectB33>(name, effect_b33_node_type);
    if (!effect) {
        return effect;
    }
    effect->get_state = endless_effect_get_state;
    effect->command = effect_b33_command;
    constexpr Ptr<char> panel_name{0x209984};
    effect->panel = particle_panel_create(panel_name, cloud.kind, cloud.texture, cloud.particle_count, cloud.adds);
    // Kinds 9 and 10 skip this, so their panel gets no parent link here, which is what
    // effect_b33_draw tests.
    if (cloud.turns && effect->panel) {
        scene_frame_attach(effect, effect->panel, SceneLink::is_visitor);
    }
    // Kinds 5 and 12 start here, after the command and the panel are set, because
    // effect_b33_command finds the emitter through the panel.
    if (cloud.starts) {
        effect_object_command(effect, EffectCommands::start, 1);
    }
    return effect;
}
GUEST_FUNCTION(sub_00115960, effect_b33_create<1>)
GUEST_FUNCTION(sub_001159C0, effect_b33_create<2>)
GUEST_FUNCTION(sub_00115A20, effect_b33_create<3>)
GUEST_FUNCTION(sub_00115A80, effect_b33_create<4>)
GUEST_FUNCTION(sub_00115AE0, effect_b33_create<5>)
GUEST_FUNCTION(sub_00115B50, effect_b33_create<6>)
GUEST_FUNCTION(sub_00115BB0, effect_b33_create<7>)
GUEST_FUNCTION(sub_00115C10, effect_b33_create<8>)
GUEST_FUNCTION(sub_00115C70, effect_b33_create<9>)
GUEST_FUNCTION(sub_00115CD0, effect_b33_create<10>)
GUEST_FUNCTION(sub_00115D30, effect_b33_create<11>)
GUEST_FUNCTION(sub_00115D90, effect_b33_create<12>)
GUEST_FUNCTION(sub_00115E00, effect_b33_create<13>)
GUEST_FUNCTION(sub_00115E60, effect_b33_create<14>)

GUEST_FUNCTION(sub_00115EC0, effect_b33_destroy)
void effect_b33_destroy(Ptr<EffectB33> effect) {
    particle_panel_destroy(effect->panel);
    effect_list_remove(effect);
}

/// The scene draws a panel that hangs on its effect.
GUEST_FUNCTION(sub_00115EF0, effect_b33_draw)
void effect_b33_draw(Ptr<EffectB33> effect, const Mat4& matrix, bool draw_now) {
    // The first pass only queues the effect with its matrix; drawing waits for the call with
    // draw_now set.
    if (!draw_now) {
        draw_list_add(effect, matrix);
    } else if (effect->panel && !effect->panel->parent_link()) {
        // Only the translation is taken over: an effect at (10, 0, 5) with a quarter turn shows
        // its particles at (10, 0, 5) without the turn.
        Mat4 place = identity;
        place.translation() = matrix.translation();
        mesh_panel_draw(effect->panel, place, true);
    }
}

}  // namespace title
