// The light that gives the rooms of a level their colour.
#include "title/effects/glows/room_colour.h"

#include <algorithm>

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/effects/effect_list.h"

namespace title {

// Tints the rooms through one light whose colour moves from one preset to another. Start begins
// the phase and the light, and the update keeps the light at the effect and takes it off the rooms
// when the fade has ended. Selecting a preset only notes where the change begins; the draw carries
// the change on and passes the mixed colour to the light, so a change makes no progress in frames
// without a draw.
static constexpr Ptr<const Vec4> light_presets{0x21B070};  // red, green and blue
static constexpr s32 preset_count = 9;

static void room_colour_command(Ptr<RoomColour> effect, EffectCommand command, f32 value) {
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value);
        effect_light_begin(effect->light);
    }
}
GUEST_FUNCTION(sub_00134C80, room_colour_command);

static void room_colour_update(Ptr<RoomColour> effect) {
    effect_light_follow(effect->light, effect);
    if (phase_fade(*effect)) {
        effect_light_detach_from_rooms(effect->light);
        effect->state = EffectState::idle;
    }
}
GUEST_FUNCTION(sub_00134CE0, room_colour_update);

static Ptr<RoomColour> room_colour_create(Ptr<char> name) {
    const auto effect = effect_create<RoomColour>(name, room_colour_node_type);
    if (effect) {
        effect->update = room_colour_update;
        effect->get_state = phased_effect_get_state;
        effect->command = room_colour_command;
        effect->light = effect_light_create_for(effect);
        effect->old_colour = light_presets[0].xyz();
        // No change is under way yet, so the first draws use the colour of the preset in full.
        effect->change_progress = 1;
    }
    return effect;
}
GUEST_FUNCTION(sub_00134F30, room_colour_create);

GUEST_FUNCTION(sub_00134F50, room_colour_destroy);
void room_colour_destroy(Ptr<RoomColour> effect) {
    effect_light_destroy_of(effect, effect->light);
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_00134F80, room_colour_select_preset);
void room_colour_select_preset(Ptr<RoomColour> effect, s32 preset) {
    // The type is compared first because the fields written below exist only in effects of this
    // class. Valid presets are 0 to 8.
    if (effect->type == *room_colour_node_type && preset >= 0 && preset < preset_count) {
        // This must be read before preset is overwritten. The change starts from the full colour
        // of the preset that is left.
        effect->old_colour = light_presets[effect->preset].xyz();
        effect->change_progress = 0;
        effect->preset = preset;
    }
}

GUEST_FUNCTION(sub_00134FD0, room_colour_draw);
void room_colour_draw(Ptr<RoomColour> effect, const Mat4& matrix, bool draw_now) {
    constexpr f64 changes_in_second = 5;
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    // A change takes a fifth of a second: with frames of 1/60 second the progress grows by about
    // 0.083, so twelve draws complete it. The limit of 1 keeps the mixture from running past the
    // new colour.
    effect->change_progress = std::min(effect->change_progress + *effect_frame_time * changes_in_second, 1.0);
    const Vec3 colour = interpolate(effect->old_colour, light_presets[effect->preset].xyz(), effect->change_progress);
    effect_light_set(effect->light, {colour.x, colour.y, colour.z, 0},
                     phase_strength(*effect) * soft_effect_light_reach);
}

}  // namespace title
