// The grey spray in other measures: larger sprites that fly farther.
#include "title/effects/sprites/wide_spray.h"

#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_particles.h"
#include "title/effects/sprites/grey_spray.h"

namespace title {

// Supplies the measures of a wider spray to the shared spray code, which creates, starts and draws
// it. The same set of measures goes into both the start and the drawing, so a change made here
// reaches both.
static Spray wide_spray() {
    constexpr Number first_progress{0x1FAC38, 0.1}, half_width{0x1FABC0, 150}, height{0x1FABB8, 100},
        sprite_size{0x1FABD0, 50};
    const f32 width = half_width;
    return {.first_progress = first_progress,
            .sprite_size = sprite_size,
            .reach = {width, static_cast<f32>(height), width}};
}

static void wide_spray_command(Ptr<SprayEffect> effect, EffectCommand command, f32 value) {
    if (command == EffectCommand::start) {
        // A value of 1 is passed on as 0.25. Commands other than start do nothing.
        spray_start(*effect, wide_spray(), value / 4);
    }
}
GUEST_FUNCTION(sub_00130930, wide_spray_command);

static Ptr<SprayEffect> wide_spray_create(Ptr<char> name) {
    const auto effect = spray_create(name, wide_spray_node_type);
    if (effect) {
        // Only the command is replaced after spray_create; it is what brings in the wide measures
        // at a start.
        effect->command = wide_spray_command;
    }
    return effect;
}
GUEST_FUNCTION(sub_00130CA0, wide_spray_create);

GUEST_FUNCTION(sub_00130D00, wide_spray_draw);
void wide_spray_draw(Ptr<SprayEffect> effect, const Mat4& matrix, bool draw_now) {
    spray_draw(effect, matrix, draw_now, wide_spray());
}

}  // namespace title
