// The phases of effects, and the callbacks that several effect classes use.
#include "title/effects/effect_class.h"

#include <algorithm>
#include <utility>

#include "title/drawing/primitive_batch.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/sprite_batch.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_draw_queue.h"
#include "title/effects/effect_geometry.h"
#include "title/effects/effect_list.h"
#include "title/effects/effect_material.h"
#include "title/scene/node_type.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_traversal.h"
#include "title/system/frame_clock.h"
#include "title/system/heap.h"

namespace title {

/// The guest's base of all effects with handlers, which are null in a new record.
static Ptr<EffectObject> commanded_effect_create(Ptr<char> name, u32 node_type, u32 size) {
    return effect_object_create(name, node_type, size);
}
GUEST_FUNCTION(sub_000FD500, commanded_effect_create);

u32 effect_colour(f64 red, f64 green, f64 blue, f64 alpha) {
    const auto channel = [](f64 value) { return static_cast<f32>(std::clamp(value, 0.0, 1.0)); };
    return primitive_batch_pack_colour(channel(red), channel(green), channel(blue), channel(alpha));
}

// While the object lives, world and view are both the identity, so vertices are taken as camera
// coordinates.
CameraSpace::CameraSpace() {
    render_set_world(identity);
    render_set_view(*scene_camera, identity);
}

// Puts back the scene camera's own view, whatever view was set before; the world matrix stays the
// identity.
CameraSpace::~CameraSpace() {
    render_set_view(*scene_camera, *scene_camera_world);
}

Vec3 CameraSpace::of(const Vec3& place) {
    return untransform(place, *scene_camera_world);
}

void phase_begin(PhasedEffect& effect, EffectState state, f32 rate) {
    effect.state = state;
    effect.progress = 0;
    effect.rate = rate;
}

// True once progress has passed 1; exactly 1 is not enough. The overshoot is left in place, so
// callers that need a bounded value set it to 1 themselves.
bool phase_advance(PhasedEffect& effect) {
    effect.progress = static_cast<f32>(f64{effect.rate} * *effect_frame_time + effect.progress);
    return effect.progress > 1;
}

// True only when an ending phase is over. A finished running phase stays at 1 and keeps its state.
// As the state is left to the caller, a positive rate pushes an ended phase past 1 again on the
// next call, which then answers true once more.
bool phase_fade(PhasedEffect& effect) {
    const bool stands_still = effect.state == EffectState::idle || effect.state == EffectState::holding;
    if (stands_still || !phase_advance(effect)) {
        return false;
    }
    effect.progress = 1;
    return effect.state != EffectState::running;
}

// Relies on phase_fade answering true again on later frames: the effect keeps its ending state
// until the last live sprite is gone, and only then becomes idle.
void phase_fade_with_sprites(PhasedEffect& effect, EffectGeometry& sprites) {
    if (phase_fade(effect) && effect_geometry_count_live(sprites) == 0) {
        effect.state = EffectState::idle;
    }
}

// Compares the time from before this call and then stores the longer one. If 0.99 grows to 1.01,
// this call still answers false and the next one true.
bool phase_is_unseen(f32& unseen_time) {
    constexpr f32 longest = 1;
    return std::exchange(unseen_time, unseen_time + *effect_frame_time) > longest;
}

// Unlike in phase_fade, holding counts as a fade-out here and moves on. The result is true only
// when a fade-out is complete, and the caller has to change the state.
bool phase_fade_two_ways(PhasedEffect& effect) {
    const bool fades_in = effect.state == EffectState::running;
    const bool fades_out = effect.state == EffectState::holding || effect.state == EffectState::stopping;
    if ((!fades_in && !fades_out) || !phase_advance(effect)) {
        return false;
    }
    effect.progress = 1;
    return fades_out;
}

// Goes from running to stopping by itself. The share scales the rate, so 0.5 makes the stop take
// twice as long as the run. The frame that ends the run does not advance the stop as well, and its
// overshoot is dropped.
void phase_run_and_stop(PhasedEffect& effect, f64 stopping_share) {
    if (effect.state == EffectState::running && phase_advance(effect)) {
        phase_begin(effect, EffectState::stopping, effect.rate * stopping_share);
    } else if (effect.state == EffectState::stopping && phase_advance(effect)) {
        effect.progress = 1;
        effect.state = EffectState::idle;
    }
}

// Progress 0.25 gives 0.25 while running and 0.75 while stopping. Every other state gives full
// strength, idle included, so idle effects have to be ruled out beforehand.
f32 phase_strength(const PhasedEffect& effect) {
    switch (effect.state) {
        case EffectState::running:
            return effect.progress;
        case EffectState::stopping:
            return 1 - effect.progress;
        default:
            return 1;
    }
}

// Looks at the direct parent only; an effect without a parent counts as not hidden.
bool effect_parent_is_hidden(Ptr<EffectObject> effect) {
    const Ptr<ParentLink> link = effect->parent_link();
    return link && link->frame && link->frame->is(SceneFrame::hidden);
}

// Opens a draw callback that runs twice: the first call puts the effect on the draw list, and the
// later one with draw_now set does the drawing. Idle effects are turned away in both.
bool effect_draws_now(Ptr<PhasedEffect> effect, const Mat4& matrix, bool draw_now) {
    if (effect->state == EffectState::idle) {
        return false;
    }
    if (!draw_now) {
        draw_list_add(effect, matrix);
    }
    return draw_now;
}

// Takes one step more than effect_draws_now: from the draw list to the effect queue, and to real
// drawing only while that queue is being drawn. It does not test for idle effects.
bool effect_draws_last(Ptr<EffectObject> effect, const Mat4& matrix, bool draw_now) {
    if (*effect_queue_is_drawn) {
        return true;
    }
    if (draw_now) {
        effect_draw_queue_add(effect, matrix);
    } else {
        draw_list_add(effect, matrix);
    }
    return false;
}

void effect_draw_child(Ptr<EffectObject> child, const Mat4& matrix) {
    if (child) {
        if (const AnyCallback draw = node_types[child->type].draw) {
            // Passing true spares the child the draw list, so one that opens with effect_draws_now
            // draws within its parent's turn.
            draw.as<EffectDraw>()(child, matrix, true);
        }
    }
}

// Reports at most one emission per call and carries the rest over. With a period of 0.1, a timer
// of 0.09 and a frame of 0.05, it is due and 0.04 remains.
bool emission_is_due(f32& timer, f64 period) {
    constexpr f64 shortest_period = 1 / 60.0;
    // The lower bound also covers a zero or negative period.
    period = std::max(period, shortest_period);
    timer += *effect_frame_time;
    const bool is_due = timer > period;
    if (is_due) {
        timer = std::min<f64>(timer - period, period);  // a slow picture leaves no crowd to the fast ones after it
    }
    return is_due;
}

// A hash of the clock step, the owner and the number instead of a stored random state: repeated
// calls within one step agree, while other owners or numbers get their own pattern.
f64 flicker(Ptr<const void> owner, u32 number) {
    constexpr f64 changes_in_second = 60;
    const u32 seeds[] = {static_cast<u32>(*frame_clock_seconds * changes_in_second), owner.address, number};
    u32 mixed = 0;
    for (const u32 seed : seeds) {
        mixed = (mixed ^ seed) * 0x9E3779B1;
        mixed ^= mixed >> 15;
    }
    // Scales to 0 up to just below 1. Narrowing the result to f32 can round it up to 1.
    return mixed * 0x1p-32;
}

// An effect with a parent link is placed by its own world matrix; only without one does the matrix
// handed to the draw callback count.
Mat4 effect_place(Ptr<EffectObject> effect, const Mat4& matrix) {
    return effect->parent_link() ? scene_frame_world(effect) : matrix;
}

// Takes the place once per request, so the anchor stays behind when the effect moves on. Setting
// wants_anchor again asks for a new one.
void anchor_take(AnchoredEffect& effect, const Mat4& matrix) {
    if (effect.wants_anchor) {
        effect.anchor = effect_place(Ptr<AnchoredEffect>::of(effect), matrix).translation();
        effect.wants_anchor = false;
    }
}

GUEST_FUNCTION(sub_00127320, phased_effect_get_state);
u32 phased_effect_get_state(Ptr<PhasedEffect> effect) {
    return static_cast<u32>(effect->state);
}

GUEST_FUNCTION(sub_00115910, endless_effect_get_state);
// Ignores the record, so such an effect never reports that it has ended.
u32 endless_effect_get_state(Ptr<CommandedEffect>) {
    return EffectState::running;
}

GUEST_FUNCTION(sub_0012ADA0, phased_effect_reset);
void phased_effect_reset(Ptr<PhasedEffect> effect) {
    effect->state = EffectState::idle;
}

// The value becomes the rate. A start during a run begins again from zero, and other commands
// change nothing.
GUEST_FUNCTION(sub_00101730, phased_effect_command_start);
void phased_effect_command_start(Ptr<PhasedEffect> effect, EffectCommand command, f32 value) {
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value);
    }
}

GUEST_FUNCTION(sub_0012C1C0, phased_effect_command_start_stop);
void phased_effect_command_start_stop(Ptr<PhasedEffect> effect, EffectCommand command, f32 value) {
    if (command == EffectCommand::start) {
        phase_begin(*effect, EffectState::running, value);
    } else if (command == EffectCommand::stop) {
        phase_begin(*effect, EffectState::stopping, value);
    }
}

GUEST_FUNCTION(sub_0011D2E0, phased_effect_update_run);
void phased_effect_update_run(Ptr<PhasedEffect> effect) {
    if (effect->state == EffectState::running && phase_advance(*effect)) {
        effect->progress = 1;
        effect->state = EffectState::idle;
    }
}

// Differs from phased_effect_update_run in leaving the overshoot in progress, which therefore ends
// slightly above 1.
GUEST_FUNCTION(sub_00110190, phased_effect_update_run_past_end);
void phased_effect_update_run_past_end(Ptr<PhasedEffect> effect) {
    if (effect->state == EffectState::running && phase_advance(*effect)) {
        effect->state = EffectState::idle;
    }
}

GUEST_FUNCTION(sub_00116F20, phased_effect_update_run_and_stop);
void phased_effect_update_run_and_stop(Ptr<PhasedEffect> effect) {
    // A share of 1 makes the stop as long as the run.
    phase_run_and_stop(*effect, 1);
}

GUEST_FUNCTION(sub_001236B0, phased_effect_update_fade);
void phased_effect_update_fade(Ptr<PhasedEffect> effect) {
    if (phase_fade(*effect)) {
        effect->state = EffectState::idle;
    }
}

// Ends like phased_effect_update_fade, but leaves an idle effect with progress 0 instead of 1.
GUEST_FUNCTION(sub_00104890, phased_effect_update_fade_and_rewind);
void phased_effect_update_fade_and_rewind(Ptr<PhasedEffect> effect) {
    if (phase_fade(*effect)) {
        effect->state = EffectState::idle;
        effect->progress = 0;
    }
}

GUEST_FUNCTION(sub_0011B160, sprite_effect_update_fade);
void sprite_effect_update_fade(Ptr<SpriteEffect> effect) {
    phase_fade_with_sprites(*effect, effect->sprites);
}

GUEST_FUNCTION(sub_0012A4F0, sprite_effect_command_start_stop);
void sprite_effect_command_start_stop(Ptr<SpriteEffect> effect, EffectCommand command, f32 value) {
    phased_effect_command_start_stop(effect, command, value);
    if (command == EffectCommand::start) {
        // Only a start clears the sprites left from an earlier run. After a stop they live on, and
        // sprite_effect_update_fade waits for them.
        effect_geometry_clear(effect->sprites);
    }
}

GUEST_FUNCTION(sub_00125BB0, coloured_effect_get_parameter);
s32 coloured_effect_get_parameter(Ptr<ColouredEffect> effect, s32 parameter) {
    return parameter == 0 ? effect->colour_set : 0;
}

GUEST_FUNCTION(sub_0012E270, coloured_effect_set_parameter);
void coloured_effect_set_parameter(Ptr<ColouredEffect> effect, s32 parameter, s32 value) {
    // Parameters other than 0 and values other than 0 and 1 are ignored, so the old colour set
    // stays.
    if (parameter == 0 && (value == 0 || value == 1)) {
        effect->colour_set = value;
    }
}

GUEST_FUNCTION(sub_0010E640, commanded_effect_destroy);
void commanded_effect_destroy(Ptr<CommandedEffect> effect) {
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_00119130, material_effect_destroy);
void material_effect_destroy(Ptr<MaterialEffect> effect) {
    // The fields are read before the effect leaves the list; every destroy callback here keeps the
    // list removal for last.
    effect_material_release(effect->material);
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_001238F0, sprite_effect_destroy);
void sprite_effect_destroy(Ptr<SpriteEffect> effect) {
    effect_geometry_destroy(effect->sprites);
    material_effect_destroy(effect);
}

/// The array to which the word behind a record's common part leads.
template <class Effect>
static Ptr<void> array_behind(Ptr<Effect> effect) {
    // Adding 1 steps over one whole record of the static type, so the type decides where the
    // pointer is read. Callers must pass the type whose size matches the layout, not a base of it.
    return *(effect + 1).template as<Ptr<void>>();
}

GUEST_FUNCTION(sub_001061B0, anchored_effect_destroy);
void anchored_effect_destroy(Ptr<AnchoredEffect> effect) {
    heap_free(array_behind(effect));
    effect_material_release(effect->material);
    effect_list_remove(effect);
}

GUEST_FUNCTION(sub_0010C4E0, array_effect_destroy);
void array_effect_destroy(Ptr<MaterialEffect> effect) {
    heap_free(array_behind(effect));
    material_effect_destroy(effect);
}

GUEST_FUNCTION(sub_00135370, counted_array_effect_destroy);
// Here a count stands in front of the pointer, so array_behind would read the count as an address.
void counted_array_effect_destroy(Ptr<MaterialEffect> effect) {
    struct CountedArray {
        s32 count;
        Ptr<void> records;
    };
    heap_free((effect + 1).as<CountedArray>()->records);
    material_effect_destroy(effect);
}

GUEST_FUNCTION(sub_00130CC0, sprite_array_effect_destroy);
void sprite_array_effect_destroy(Ptr<SpriteEffect> effect) {
    // Must come before sprite_effect_destroy, which ends by taking the effect off the list.
    heap_free(array_behind(effect));
    sprite_effect_destroy(effect);
}

}  // namespace title
