// Four walls around a square, twice over: the texture runs around them both ways.
#include "title/effects/classes/effect_b16_board_square_light.h"

#include <algorithm>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texture_record.h"
#include "title/effects/classes/effect_b12_upright_rings.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_draw_queue.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"

namespace title {

// In the order of the looks: effect_b16_create pairs entry i with material i, so the two arrays
// must stay equally long.
static constexpr Ptr<char> texture_names[] = {rising_band_texture_name, Ptr<char>{0x20C2A4}, Ptr<char>{0x20C280}};

// Stores the command's own number as the state, so start and stop must have the numbers of the
// states they lead to. Progress stays as it is: a wall stopped halfway sinks from there.
static void effect_b16_command(Ptr<EffectB16> effect, EffectCommand command, f32 value) {
    if (command == EffectCommands::start || command == EffectCommands::stop) {
        effect->state = static_cast<EffectState>(command);
        effect->rate = value;
    }
}
GUEST_FUNCTION(sub_00107A60, effect_b16_command)

static void effect_b16_update(Ptr<EffectB16> effect) {
    // Every state but running lowers the wall.
    const f32 way = effect->state == EffectStates::running ? 1 : -1;
    // With rate 2 and a frame time of 0.05, progress moves by 0.1 an update; the clamp keeps it
    // from 0 to 1.
    effect->progress = std::clamp(f64{effect->progress} + way * effect->rate * *effect_frame_time, 0.0, 1.0);
}
GUEST_FUNCTION(sub_00107AB0, effect_b16_update)

static Ptr<EffectB16> effect_b16_create(Ptr<char> name) {
    constexpr u32 clamped_down = 2;
    const auto effect = effect_create<EffectB16>(name, effect_b16_node_type);
    if (effect) {
        effect->update = effect_b16_update;
        effect->get_state = phased_effect_get_state;
        effect->command = effect_b16_command;
        for (std::size_t i = 0; EffectMaterial & material : effect->materials) {
            effect_material_init(material, texture_names[i++], BlendModes::blend,
                                 MaterialFlags::usual | MaterialFlags::repeats);
            material.block.clamping[0] = clamped_down;
        }
        // Until a start command comes, updates can only lower the progress.
        effect->state = EffectStates::stopping;
    }
    return effect;
}
GUEST_FUNCTION(sub_00107C20, effect_b16_create)

GUEST_FUNCTION(sub_00107C40, effect_b16_destroy)
void effect_b16_destroy(Ptr<EffectB16> effect) {
    // The materials lie within the effect's record, so they are released before it leaves the
    // list.
    std::ranges::for_each(effect->materials, effect_material_release);
    effect_list_remove(effect);
}

// The three setters only pick the material for the next draw; height and scroll go on unchanged.
GUEST_FUNCTION(sub_001088D0, effect_b16_set_mode_0)
void effect_b16_set_mode_0(Ptr<EffectB16> effect) {
    effect->look = 0;
}

GUEST_FUNCTION(sub_001088E0, effect_b16_set_mode_1)
void effect_b16_set_mode_1(Ptr<EffectB16> effect) {
    effect->look = 1;
}

GUEST_FUNCTION(sub_001088F0, effect_b16_set_mode_2)
void effect_b16_set_mode_2(Ptr<EffectB16> effect) {
    effect->look = 2;
}

/// Draws the walls with the texture shifted by a share of the way around.
static void draw_walls(const EffectB16& effect, f32 shift) {
    // Both read the same number, so a full wall is half as high as the square is wide.
    constexpr Ptr<const f32> half_width{0x1FABB8}, full_height{0x1FABB8};
    constexpr f32 repetitions = 2;
    // The first corner comes again at the end to close the fourth wall.
    constexpr Vec2 corners[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
    const u32 colour = effect_colour(1, 1, 1, 0.8);
    const PrimitiveRun run(PrimitiveKinds::triangle_strip);
    for (int i = 0; const Vec2& corner : corners) {
        // Without a shift this runs 0, 0.5, 1, 1.5, 2: whole repetitions, so the texture meets
        // itself at the closing corner.
        const f32 around = (i++ / 4.0f + shift) * repetitions;
        const f64 x = corner.x * *half_width, z = corner.y * *half_width;
        run.add({{x, 0, z}, colour, {around, 1}});
        // The top edge keeps texture row 0 at any height, so a low wall shows the whole texture
        // squashed.
        run.add({{x, effect.progress * *full_height, z}, colour, {around, 0}});
    }
}

GUEST_FUNCTION(sub_00107C80, effect_b16_draw)
void effect_b16_draw(Ptr<EffectB16> effect, const Mat4& matrix, bool draw_now) {
    constexpr Ptr<const f32> scroll_speed{0x1FAC38}, least_height{0x1FAB18};
    // A running effect is not held back here, even at progress 0.
    const bool is_sunk = effect->state == EffectStates::stopping && effect->progress < *least_height;
    if ((is_sunk && !*effect_queue_is_drawn) || !effect_draws_last(effect, matrix, draw_now)) {
        return;
    }
    // A look above 2 falls back to the last material.
    EffectMaterial& look = effect->materials[std::min(effect->look, 2u)];
    const CurrentMaterial material(look);
    if (!look.block.textures[0]) {
        return;  // it still loads
    }
    effect->scroll += *effect_frame_time * *scroll_speed;
    // Taking 1 off keeps the overshoot, 1.02 becoming 0.02. The picture does not jump, since a
    // shift of 1 is two whole repetitions.
    if (effect->scroll > 1) {
        effect->scroll -= 1;
    }
    render_reset_draw_state();
    // Only the position is taken over, so the walls stay upright and keep their size however the
    // matrix turns or scales.
    Mat4 place = identity;
    place.translation() = matrix.translation();
    render_set_world(place);
    draw_walls(*effect, -effect->scroll);
    draw_walls(*effect, effect->scroll);
}

}  // namespace title
