// The hero aims, and steps around what he aims at.
#include "title/hero/walking/focus_stance.h"

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/update.h"
#include "title/hero/walking/dodge.h"
#include "title/hero/walking/footing.h"
#include "title/hero/walking/ground_probe.h"
#include "title/hud/context_action.h"
#include "title/hud/focus_selection.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/obstacles/colliders.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/spells/spell_buttons.h"
#include "title/spells/spell_cast.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/case_table.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

using Hero = Ptr<ActorRecord>;
using Focus = HeroFocusState;

// Sets the fields that choose the animation and count the release; the footing is left as it is.
// An action already on offer stays, and dodging is offered only when there is none.
GUEST_FUNCTION(sub_00087340, hero_focus_stance_enter);
void hero_focus_stance_enter(Ptr<ActorRecord>, Ptr<HeroController> controller) {
    hero_play(HeroModel::aiming, PlayMode::once);
    auto& focus = controller->scratch<Focus>();
    focus.unknown_0 = 0;
    focus.wanted_direction = focus.playing_direction = Focus::none;
    focus.release_frames = 0;
    focus.playing_model = HeroModel::aiming;
    if (context_action_get() == ContextAction::none) {
        context_action_offer(ContextAction::dodge);
    }
}

// A point takes precedence, and direction is read only when point is null, so one of the two must
// be given. The point is measured from the centre of the hero's body, not from the origin of his
// frame.
GUEST_FUNCTION(sub_000873B0, hero_focus_stance_turn_toward);
void hero_focus_stance_turn_toward(Ptr<ActorRecord> hero, Mat4& matrix, const Vec3* point, const Vec3* direction,
                                   f32 limit) {
    Vec3 wanted = point ? *point - transform(hero->volume.centre, matrix) : *direction;
    // Without the height he stays upright. A target straight above or below leaves no direction to
    // normalise, so the matrix is then unchanged.
    wanted.y = 0;
    if (length_squared(wanted) == 0) {
        return;
    }
    constexpr f32 usual_limit = 1, without_limit = 4;  // radians
    // A negative limit stands for 1 radian and zero for 4, which is more than the half turn that
    // can ever be needed, so he then faces the target at once.
    const f32 most = limit < 0 ? usual_limit : limit == 0 ? without_limit : limit;
    place_face(matrix, hero_turned_towards(matrix.axis(2), normalised(wanted), most));
}

namespace {

// The animations of his steps, and the quick moves to those sides, in the order of the game's code.
constexpr HeroModel step_models[] = {HeroModel::stepping_forward, HeroModel::stepping_back, HeroModel::stepping_left,
                                     HeroModel::stepping_right};
constexpr s8 step_dodges[] = {2, 3, 1, 0};

// Turns by at most 1 radian per call and writes the result to the frame. place has to be the
// step's own placement, since place_hero writes that one. Without a focus object nothing is turned
// or written.
void face_target(const HeroStep& step, Mat4& place) {
    const Ptr<NamedObject> target = *focus_object;
    if (!target) {
        return;
    }
    const Vec3& middle = target->shown == ShownAs::body ? target->volume.centre : target->centre;
    const Vec3 point = transform(middle, scene_frame_world(target->frame));
    hero_focus_stance_turn_toward(step.hero, place, &point, nullptr, -1);
    step.place_hero();
}

/// Standing still shows once it has lasted for two frames.
void rest(HeroStep& step, Focus& focus) {
    face_target(step, step.place);
    // wanted_direction still holds the value of the frame before. In the first frame without a
    // push it is, say, forward and is merely cleared; in the second it is none and the aiming
    // animation starts. A short pass of the stick through its middle thus does not interrupt the
    // steps.
    if (focus.playing_direction != Focus::none && focus.wanted_direction == Focus::none) {
        focus.playing_direction = Focus::none;
        hero_play(HeroModel::aiming, PlayMode::loop);
        focus.playing_model = HeroModel::aiming;
    }
    focus.wanted_direction = Focus::none;
}

Focus::Direction direction_of(const Vec3& stick) {
    // The order follows Direction from 1 on. A local push of (0.6, 0, -0.8) gives -0.8, 0.8, 0.6,
    // -0.6; the largest has index 1, so the result is 2, back. Of equal shares the first wins, so
    // an exact diagonal between forward and a side counts as forward.
    const f32 shares[] = {stick.z, -stick.z, stick.x, -stick.x};
    return Focus::Direction(std::ranges::max_element(shares) - shares + 1);
}

/// Jump tables, by direction from 1 on: the place of the code that tells his model, and the quick move to that side.
constexpr Ptr<const u32> step_model_entries{0x8899C};  // 4
constexpr Ptr<const u32> step_dodge_entries{0x889AC};  // 4

/// So does stepping another way.
void show_direction(Hero hero, Focus& focus, Focus::Direction direction) {
    if (direction == focus.wanted_direction && direction != focus.playing_direction) {
        const HeroModel model = *find_ranked(step_models, step_model_entries, direction - 1u);
        // Has to be read before hero_play, which replaces the animation.
        const f64 frame = actor_animation_frame(hero);
        hero_play(model, PlayMode::loop);
        if (focus.playing_direction != Focus::none) {
            const HeroModelSlot& slot = hero_models[model];
            // Between two kinds of steps the new animation starts at the mirrored position: in a
            // range from 10 to 40, frame 15 becomes 35. From standing still there is no step to
            // carry on, so this is left out.
            multi_part_model_set_frame(hero->models.last_played,
                                       static_cast<f32>(slot.last_frame - frame + slot.first_frame));
        }
        focus.playing_model = model;
        focus.playing_direction = direction;
    }
    // Stored in every case, so that the next frame can tell whether the direction has lasted.
    focus.wanted_direction = direction;
}

/// Turns him to his target and tells his way of this frame.
Vec3 next_way(HeroStep& step, Focus& focus) {
    constexpr u8 stick_is_ignored = 1;
    const Vec3 stick = stick_direction();
    if (length_squared(stick) == 0 || (step.controller->cast_flags & stick_is_ignored)) {
        rest(step, focus);
        return {};
    }
    const Vec3 direction = normalised(stick);
    // The stick's direction is in the world, so it is brought into his own axes to choose the
    // animation. This comes before the rate is computed, because it may change playing_model.
    show_direction(step.hero, focus, direction_of(unrotate(direction, step.place)));

    const f64 push = length(Vec2{pad_control(move_horizontal_control).value, pad_control(move_vertical_control).value});
    const f64 rate = hero_models[focus.playing_model].rate * push;
    multi_part_model_set_rate(step.hero->models.last_played, static_cast<f32>(rate));
    face_target(step, step.place);
    // The same rate drives the animation and the distance, so slower steps also cover less ground.
    // With a rate of 30, half a push, a stride of 8 and a frame of 0.02 seconds he moves 8 * 15 *
    // 0.02 = 2.4 units.
    return direction * static_cast<f32>(*frame_duration * (step.controller->stance_strides[0] * rate));
}

/// Where the ground ends he steps onto its edge or stays, or goes on in another state. Returns whether he does.
bool leaves_ground(HeroStep& step) {
    if (!step.has_lost_ground()) {
        return false;
    }
    // Comes before all that follows, since stepping onto the edge, jumping and hanging read the
    // edge found here.
    step.look_for_edge();
    if (hero_ground_probe_walkable(step.hero, step.controller, step.place, HeroStep::ground_depth(), nullptr)) {
        return false;
    }
    SegmentHit ground{};
    // step_onto_edge changes the placement even when it fails, and the ground is looked for from
    // the new place. If either check fails, take_back undoes the move but keeps his turn.
    if (!step.step_onto_edge() || !step.find_ground(ground) || !ground.frame ||
        (ground.triangle.surface_flags & forbidden_surface)) {
        step.take_back();
    }
    // The jump and the hang start from the placement of his frame, so it must be up to date before
    // they are tried.
    step.place_hero();
    step.footing.is_restricted = true;
    // The first that applies sets the state and the rest are not tried. If none does, he stays in
    // the stance at the place just set.
    return step.is_moved_by_room() || step.jumps_across() || step.hangs_from_edge();
}

/// In some rooms he does not step over edges at all.
void hold_back(const HeroStep& step) {
    SegmentHit ground{};
    // A missing hit, a hit without a frame, forbidden ground and too steep ground all count as no
    // footing.
    if (*edge_guard_is_on &&
        (!step.find_ground(ground) || !ground.frame || (ground.triangle.surface_flags & forbidden_surface) ||
         HeroStep::is_too_steep(ground.triangle))) {
        step.put_hero_back();
    }
}

/// The stance ends when the button has been up for some frames, unless a spell runs.
void end_after_release(HeroController& controller, Focus& focus) {
    constexpr u8 most_frames = 3, long_enough = 255;
    if (pad_control(cast_control).value != 0) {
        focus.release_frames = 0;
    } else if (focus.release_frames != long_enough) {
        // The count runs 1, 2, 3, 255 over the first four frames without the button, so the stance
        // can end in the fifth at the earliest. During a spell it stays at 255, and the stance
        // ends as soon as the phase allows it. Pressing again starts from 0.
        focus.release_frames = focus.release_frames == most_frames ? long_enough : focus.release_frames + 1;
    } else if (controller.cast_phase == CastPhase::idle || controller.cast_phase == CastPhase::recovering) {
        context_action_withdraw(ContextAction::dodge);
        controller.state = HeroState::start_on_foot;
        *focus_object = nullptr;
    }
}

/// The action button takes him quickly to the side to which he steps. Without room for that he only makes the movement.
void start_dodging(const HeroStep& step, const Focus& focus) {
    constexpr DodgeOffer no_move{-1, {}, {}};
    *action_is_taken = true;
    context_action_withdraw(ContextAction::dodge);
    DodgeOffer move{};
    // The test for none also guards the table lookup, as the index is the direction less one.
    const bool has_room = focus.playing_direction != Focus::none &&
                          hero_dodge_test(step.hero, step.controller, move,
                                          *find_ranked(step_dodges, step_dodge_entries, focus.playing_direction - 1u));
    step.controller->dodge = has_room ? move : no_move;
    step.controller->state = HeroState::start_dodging;
}

void cast(const HeroStep& step) {
    HeroController& controller = *step.controller;
    u32 spell = 0, control = 0, slot = 0;
    if (!hero_spell_button_pressed(spell, control, slot)) {
        return;
    }
    // Unlocking has a state of its own, which finds the spell and its control in the controller;
    // other spells are requested directly.
    if (spell == Spell::unlock) {
        controller.state = HeroState::start_unlocking;
        controller.unlock_spell_control = static_cast<u8>(control);
        controller.unlock_spell_request = Spell::unlock;
    } else {
        const SpellCastRequest request{static_cast<u8>(spell), static_cast<u8>(control), 0};
        spell_cast_request(step.hero, step.controller, &request);
    }
}

}  // namespace

// Turns and moves him first, then settles the ground, then reads the buttons. When leaves_ground
// has chosen another state, the rest of the frame is skipped, so no button can replace that state.
GUEST_FUNCTION(sub_00087630, hero_focus_stance_update);
void hero_focus_stance_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number height_speed{0x1FAB38, 300};

    auto& focus = controller->scratch<Focus>();
    if (context_action_get() == ContextAction::none) {
        context_action_offer(ContextAction::dodge);
    }
    HeroStep step(hero, controller, focus.footing);
    step.go(next_way(step, focus), height_speed);
    if (hero_is_in(guarded_room)) {
        step.stop_at_gap();
    }
    step.place_hero();
    if (leaves_ground(step)) {
        return;
    }
    hold_back(step);
    step.publish_ground();
    end_after_release(*controller, focus);

    // The action button goes before choosing a target, and that before casting. These come after
    // end_after_release, so a state set here replaces the one set there.
    if (pad_control(action_control).press) {
        start_dodging(step, focus);
    } else if (pad_control(cast_control).press) {
        hero_focus_stance_choose_target(*controller);
    } else {
        cast(step);
        // Checked after cast, so retrieving the follower also replaces a state that cast has set.
        if (*follower_is_near) {
            controller->state = HeroState::start_retrieving;
        }
    }
}

void hero_focus_stance_choose_target(const HeroController& controller) {
    // A hidden casting part prevents the choice; having no such part does not.
    if (!controller.casting_part || !controller.casting_part->is(SceneFrame::hidden)) {
        focus_selection_next();
    }
}

}  // namespace title
