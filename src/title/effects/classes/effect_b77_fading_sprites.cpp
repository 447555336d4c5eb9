// The spray of class B17 in other measures: larger sprites that fly farther.
#include "title/effects/classes/effect_b77_fading_sprites.h"

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/classes/effect_a02_particle_fountain.h"
#include "title/effects/classes/effect_b17_grey_spray.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_material.h"
#include "title/effects/effect_particles.h"

namespace title {

// Runs the spray of class B17 with measures of its own: creation, start and drawing are left to
// the shared spray functions, and both start and drawing take their measures from here, so that
// they agree.
static Spray wide_spray() {
    constexpr Ptr<const f32> half_width{0x1FABC0}, height{0x1FABB8}, sprite_size{0x1FABD0};
    const f32 width = *half_width;
    return {.first_progress = 0.1f, .sprite_size = *sprite_size, .reach = {width, static_cast<f32>(*height), width}};
}

static void effect_b77_command(Ptr<EffectB17> effect, EffectCommand command, f32 value) {
    if (command == EffectCommands::start) {
        // The value of the command is quartered before it reaches the spray, so 1 arrives as 0.25.
        // Other commands do nothing.
        spray_start(*effect, wide_spray(), value / 4);
    }
}
GUEST_FUNCTION(sub_00130930, effect_b77_command)

static Ptr<EffectB17> effect_b77_create(Ptr<char> name) {
    const auto effect = spray_create(name, effect_b77_node_type);
    if (effect) {
        // Replaces the handler after spray_create, so that a start uses the wide measures. A
        // failed creation is passed on as null.
        effect->command = effect_b77_command;
    }
    return effect;
}
GUEST_FUNCTION(sub_00130CA0, effect_b77_create)

GUEST_FUNCTION(sub_00130D00, effect_b77_draw)
void effect_b77_draw(Ptr<EffectB17> effect, const Mat4& matrix, bool draw_now) {
    spray_draw(effect, matrix, draw_now, wide_spray());
}

}  // namespace title
