// Petals whose circles widen ever more slowly.
#include "title/effects/sprites/widening_petals.h"

#include <algorithm>

#include "title/effects/commanded_effect.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_shapes.h"
#include "title/effects/sprites/sinking_petals.h"
#include "title/maths/random_numbers.h"

namespace title {

// Makes pairs of petals circle an anchor on paths that widen more and more slowly, and fades them
// in the second half of the run. Creation and each start scatter the pairs, and the draw function
// widens the circles before it hands the pairs to the shared petal drawing.
static void scatter(PetalSwarm& effect) {
    constexpr Number turn_speed{0x1FABE4, 0.2}, farthest{0x1FAC6C, 10}, least_pace{0x1FABB8, 100},
        pace_spread{0x1FABA8, 200}, highest{0x1FABD0, 50}, size{0x1FB5F0, 0.75};
    for (PetalPair& pair : items(effect.pairs, effect.count)) {
        pair.angle = petal_random_angle();
        pair.turn_speed = random_turn_speed((random_f32() + 1) * turn_speed);
        pair.radius = random_f32() * farthest;
        // From 100 to 300, the widening in a second at the start of the run.
        pair.pace = least_pace + random_f32() * pace_spread;
        pair.turns = petal_random_turns();
        pair.height = random_f32() * highest;
        pair.size = (random_f32() + 1) * size;
    }
}

static void widening_petals_command(Ptr<PetalSwarm> effect, EffectCommand command, f32 value) {
    constexpr Number rate{0x1FB5F4, 0.25};
    if (command == EffectCommand::start) {
        petals_start(*effect, value * rate);
        // The radii have grown during the last run, so they have to be drawn anew or the petals
        // would begin far out.
        scatter(*effect);
    }
}
GUEST_FUNCTION(sub_0011D290, widening_petals_command);

static Ptr<PetalSwarm> widening_petals_create(Ptr<char> name) {
    const auto effect = petals_create(name, widening_petals_node_type);
    if (effect) {
        effect->command = widening_petals_command;
        scatter(*effect);
    }
    return effect;
}
GUEST_FUNCTION(sub_0011D3D0, widening_petals_create);

GUEST_FUNCTION(sub_0011D3F0, widening_petals_draw);
void widening_petals_draw(Ptr<PetalSwarm> effect, const Mat4& matrix, bool draw_now) {
    if (!effect_draws_now(effect, matrix, draw_now)) {
        return;
    }
    anchor_take(*effect, matrix);
    for (PetalPair& pair : items(effect->pairs, effect->count)) {
        // The factor falls from 1 to 0.5 over the run: a pace of 200 widens the circle by 200 in a
        // second at first and by 100 at the end. The radius is kept, so each call that draws moves
        // it on.
        pair.radius += (1 - effect->progress / 2) * pair.pace * *effect_frame_time;
    }
    // Stays 1 up to progress 0.5, then falls to 0.5 at 0.75 and to 0 at 1.
    petals_draw(*effect, 1 - std::max(effect->progress - 0.5, 0.0) * 2);
}

}  // namespace title
