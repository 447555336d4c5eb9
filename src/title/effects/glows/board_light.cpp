// Four walls around a square, twice over: the texture runs around them both ways.
#include "title/effects/glows/board_light.h"

#include <algorithm>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/texture_record.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_draw_queue.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/effects/rings/sprouting_rings.h"

namespace title {

// Raises and lowers four walls of scrolling texture around a place. A command stores the direction
// and the rate, the update turns them into a progress from 0 to 1, and the draw function uses that
// as the height. The show functions only store an index, which picks the material at the next
// draw. The scroll advances in the draw function, so it rests while nothing is drawn.
static constexpr Ptr<char> texture_names[] = {rising_band_texture_name, Text{0x20C2A4, "second wall.tga"},
                                              Text{0x20C280, "third wall.tga"}};

// The command's number becomes the state directly, so start and stop must keep the values of the
// matching states. Other commands change nothing.
static void board_light_command(Ptr<BoardLight> effect, EffectCommand command, f32 value) {
    if (command == EffectCommand::start || command == EffectCommand::stop) {
        effect->state = static_cast<EffectState>(command);
        effect->rate = value;
    }
}
GUEST_FUNCTION(sub_00107A60, board_light_command);

static void board_light_update(Ptr<BoardLight> effect) {
    // Every state but running lowers the wall. A rate of 2 takes half a second for the full
    // height, as the rate is a share of it per second.
    const f32 way = effect->state == EffectState::running ? 1 : -1;
    effect->progress = std::clamp(f64{effect->progress} + way * effect->rate * *effect_frame_time, 0.0, 1.0);
}
GUEST_FUNCTION(sub_00107AB0, board_light_update);

static Ptr<BoardLight> board_light_create(Ptr<char> name) {
    const auto effect = effect_create<BoardLight>(name, board_light_node_type);
    if (effect) {
        effect->update = board_light_update;
        effect->get_state = phased_effect_get_state;
        effect->command = board_light_command;
        for (std::size_t i = 0; EffectMaterial & material : effect->materials) {
            effect_material_init(material, texture_names[i++], BlendMode::blend,
                                 MaterialFlag::usual | MaterialFlag::repeats);
            material.block.clamping[0] = MaterialBlock::clamped_down;
        }
        // The wall stays down until a start command comes.
        effect->state = EffectState::stopping;
    }
    return effect;
}
GUEST_FUNCTION(sub_00107C20, board_light_create);

GUEST_FUNCTION(sub_00107C40, board_light_destroy);
void board_light_destroy(Ptr<BoardLight> effect) {
    std::ranges::for_each(effect->materials, effect_material_release);
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_001088D0, board_light_show_chosen);
void board_light_show_chosen(Ptr<BoardLight> effect) {
    effect->look = 0;
}

GUEST_FUNCTION(sub_001088E0, board_light_show_free);
void board_light_show_free(Ptr<BoardLight> effect) {
    effect->look = 1;
}

GUEST_FUNCTION(sub_001088F0, board_light_show_own);
void board_light_show_own(Ptr<BoardLight> effect) {
    effect->look = 2;
}

/// Draws the walls with the texture shifted by a share of the way around.
static void draw_walls(const BoardLight& effect, f32 shift) {
    constexpr Number half_width{0x1FABB8, 100}, full_height{0x1FABB8, 100}, quarter{0x1FB5F4, 0.25},
        three_quarters{0x1FB5F0, 0.75};
    constexpr f32 repetitions = 2;
    // The first corner comes again as the fifth to close the strip, but with 1 instead of 0 as its
    // way around. The texture thus runs on from 1.5 to 2 along the last side instead of jumping
    // back.
    const f64 ways_around[] = {0, quarter, 0.5, three_quarters, 1};
    constexpr Vec2 corners[] = {{-1, -1}, {1, -1}, {1, 1}, {-1, 1}, {-1, -1}};
    const u32 colour = effect_colour(1, 1, 1, 0.8);
    const PrimitiveRun run(PrimitiveKind::triangle_strip);
    for (int i = 0; const Vec2& corner : corners) {
        const f32 around = static_cast<f32>(ways_around[i++] + shift) * repetitions;
        const f64 x = corner.x * half_width, z = corner.y * half_width;
        run.add({{x, 0, z}, colour, {around, 1}});
        // The top edge keeps texture row 0 at any height, so a low wall shows the whole texture
        // squeezed. Progress 0.5 puts the top at 50.
        run.add({{x, effect.progress * full_height, z}, colour, {around, 0}});
    }
}

GUEST_FUNCTION(sub_00107C80, board_light_draw);
void board_light_draw(Ptr<BoardLight> effect, const Mat4& matrix, bool draw_now) {
    constexpr Number scroll_speed{0x1FAC38, 0.1}, least_height{0x1FAB18, 0.0001};
    const bool is_sunk = effect->state == EffectState::stopping && effect->progress < least_height;
    if ((is_sunk && !*effect_queue_is_drawn) || !effect_draws_last(effect, matrix, draw_now)) {
        return;
    }
    // A look above 2 falls back to the last material instead of reading past the array.
    EffectMaterial& look = effect->materials[std::min(effect->look, 2u)];
    const CurrentMaterial material(look);
    if (!look.block.textures[0]) {
        return;  // it still loads
    }
    // A cycle takes 10 seconds. Going back by 1 shifts the texture by two whole repetitions, so no
    // jump shows.
    effect->scroll += *effect_frame_time * scroll_speed;
    if (effect->scroll > 1) {
        effect->scroll -= 1;
    }
    render_reset_draw_state();
    // Only the position is taken over, so the walls stay along the world's axes however the node
    // is turned or scaled.
    Mat4 place = identity;
    place.translation() = matrix.translation();
    render_set_world(place);
    draw_walls(*effect, -effect->scroll);
    draw_walls(*effect, effect->scroll);
}

}  // namespace title
