// Clouds of particles, which their emitters move by themselves.
#include "title/effects/sprites/particle_clouds.h"

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/particles/particle_emitter.h"
#include "title/effects/particles/particle_panel.h"
#include "title/effects/placed_sparkles.h"
#include "title/effects/sprites/particle_cloud_kinds.h"
#include "title/scene/mesh_panel.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"

namespace title {

// Builds fourteen effects from one template and a table of kinds, each showing its particles
// through a panel that it owns. Start and stop commands go through the effect to the panel's
// emitter; other commands, and a panel without an emitter, change nothing. A panel that turns with
// its effect is attached to it in the scene, while the others stay loose and are drawn here at the
// effect's place. Creation sets the command handler and the panel before it starts an effect,
// because the start travels through both.
static void particle_clouds_command(Ptr<ParticleClouds> effect, EffectCommand command, f32) {
    const Ptr<ParticleEmitter> emitter = particle_panel_emitter(effect->panel);
    if (emitter && command == EffectCommand::start) {
        particle_emitter_start(emitter);
    } else if (emitter && command == EffectCommand::stop) {
        particle_emitter_stop(emitter);
    }
}
GUEST_FUNCTION(sub_00115920, particle_clouds_command);

namespace {

/// How a kind of particles is shown.
struct Cloud {
    Ptr<char> kind;
    // Rows of the table that name no texture, such as kind 1, get this one.
    Ptr<char> texture = sparkle_name;
    bool adds = false;
    u32 particle_count = 50;
    bool turns = true;    // with the effect; else only its place counts
    bool starts = false;  // by itself
};

// The order is the lookup: kind n stands in row n - 1, so a new row belongs at the end. Rows 5 and
// 12 name their fields because they skip from the kind straight to the last one.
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
static Ptr<ParticleClouds> particle_clouds_create(Ptr<char> name) {
    // Kind 9 reads clouds[8] and so gets 150 adding particles that do not turn. As the reference
    // is constexpr, a number outside 1 to 14 does not compile.
    constexpr const Cloud& cloud = clouds[number - 1];
    const auto effect = effect_create<ParticleClouds>(name, particle_clouds_node_type);
    if (!effect) {
        return effect;
    }
    effect->get_state = endless_effect_get_state;
    effect->command = particle_clouds_command;
    constexpr Text panel_name{0x209984, "fx"};
    effect->panel = particle_panel_create(panel_name, cloud.kind, cloud.texture, cloud.particle_count, cloud.adds);
    // Kinds 9 and 10 skip this, so their panel has no parent link, which is what
    // particle_clouds_draw tests.
    if (cloud.turns && effect->panel) {
        scene_frame_attach(effect, effect->panel, SceneLink::is_visitor);
    }
    if (cloud.starts) {
        effect_object_command(effect, EffectCommand::start, 1);
    }
    return effect;
}
GUEST_FUNCTION(sub_00115960, particle_clouds_create<1>);
GUEST_FUNCTION(sub_001159C0, particle_clouds_create<2>);
GUEST_FUNCTION(sub_00115A20, particle_clouds_create<3>);
GUEST_FUNCTION(sub_00115A80, particle_clouds_create<4>);
GUEST_FUNCTION(sub_00115AE0, particle_clouds_create<5>);
GUEST_FUNCTION(sub_00115B50, particle_clouds_create<6>);
GUEST_FUNCTION(sub_00115BB0, particle_clouds_create<7>);
GUEST_FUNCTION(sub_00115C10, particle_clouds_create<8>);
GUEST_FUNCTION(sub_00115C70, particle_clouds_create<9>);
GUEST_FUNCTION(sub_00115CD0, particle_clouds_create<10>);
GUEST_FUNCTION(sub_00115D30, particle_clouds_create<11>);
GUEST_FUNCTION(sub_00115D90, particle_clouds_create<12>);
GUEST_FUNCTION(sub_00115E00, particle_clouds_create<13>);
GUEST_FUNCTION(sub_00115E60, particle_clouds_create<14>);

GUEST_FUNCTION(sub_00115EC0, particle_clouds_destroy);
void particle_clouds_destroy(Ptr<ParticleClouds> effect) {
    // The panel is reached through the effect, so it goes before the effect leaves the list.
    particle_panel_destroy(effect->panel);
    effect_list_remove(effect);
}

/// The scene draws a panel that hangs on its effect.
GUEST_FUNCTION(sub_00115EF0, particle_clouds_draw);
void particle_clouds_draw(Ptr<ParticleClouds> effect, const Mat4& matrix, bool draw_now) {
    if (!draw_now) {
        // Puts the effect off to the draw list; the panel is drawn in a call with draw_now set.
        draw_list_add(effect, matrix);
    } else if (effect->panel && !effect->panel->parent_link()) {
        // Keeps the translation alone, so that turning or scaling the effect does not turn or
        // scale the cloud.
        Mat4 place = identity;
        place.translation() = matrix.translation();
        mesh_panel_draw(effect->panel, place, true);
    }
}

}  // namespace title
