// Carries the hero along an animation onto a ledge, across from an edge, or up to an object that he slides.
#include "title/hero/walking/animated_moves.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/files/file_stream.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/climbing/wall_contact.h"
#include "title/hero/controller.h"
#include "title/hero/touching/interaction_tests.h"
#include "title/hero/touching/usable_places.h"
#include "title/hero/walking/edge_target.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/hero_state.h"

namespace title {

using Hero = Ptr<ActorRecord>;

/// Places him as seen from the ground that he comes to, which may have moved since he set out.
template <class State>
static void place_with_ground(Hero hero, State& state, const Mat4& place) {
    // Both places hold for the world as it was when frame_world was stored. Taking them relative
    // to that matrix and then into the frame's present world carries him with the ground: if it
    // has risen by 10 since, he comes out 10 higher. hero_support_placement then points into the
    // scratch area itself, so state has to stay in place for as long as that pointer is used.
    state.placement = place * rigid_inverse(state.frame_world);
    scene_frame_move(hero->frame, state.placement * scene_frame_world(state.frame));
    *hero_support = state.frame;
    *hero_support_placement = Ptr<Mat4>::of(state.placement);
}

// Ends a move. Until now the animation has shown him away from his frame by its own offset. The
// standing animation has no such offset, so the frame has to jump to the full target in the same
// call, and neither the pose nor the frame may be blended, or he would visibly glide.
template <class State>
static void arrive(Hero hero, HeroController& controller, State& state) {
    hero_play(HeroModel::standing, PlayMode::loop, 0);
    place_with_ground(hero, state, state.target);
    scene_frame_skip_blend(hero->frame);
    controller.state = HeroState::start_on_foot;
}

// Splits the way between the frame and the animation, so that the frame gets just what the
// animation does not cover. With the start at height 0, the ledge at 100 and an offset of 90
// upwards, moved_target is at 10 and delta raises the frame by 10.
GUEST_FUNCTION(sub_0007F2E0, hero_animated_move_ledge_enter);
void hero_animated_move_ledge_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    auto& mount = controller->scratch<HeroMountState>();
    const LedgeTarget& ledge = controller->ledge_target;
    spell_cast_end(hero, controller);
    mount.mode = ledge.mode;
    mount.target = ledge.placement;
    const auto model = controller->mount_models[ledge.mode];
    const HeroModelSlot& slot = hero_models[model];
    hero_play_frames(model, PlayMode::once, slot.first_frame, slot.last_frame, slot.rate, hero_blend);

    mount.start = scene_frame_world(hero->frame);
    mount.moved_target = mount.target;
    // The offset is given in the axes of the target, so it is turned by them before it is taken
    // off. The target itself stays whole, as arrive needs it.
    mount.moved_target.translation() -= rotate(controller->mount_offsets[ledge.mode], mount.target);
    mount.delta = place_difference(mount.start, mount.moved_target);
    mount.frame = ledge.frame;
    // Taken from the time when the ledge was found and not read anew, because the target belongs
    // to the world of that time.
    mount.frame_world = ledge.frame_world;
}

GUEST_FUNCTION(sub_0007F3F0, hero_animated_move_ledge_update);
void hero_animated_move_ledge_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number speed{0x1FB4D4, 15};
    auto& mount = controller->scratch<HeroMountState>();
    const f64 share = hero_move_share(hero, controller->mount_models[mount.mode], speed);
    place_with_ground(hero, mount, place_along(mount.start, mount.delta, share));
    // In the last frame arrive has to come after the placement above, as it replaces the shortened
    // place by the full target.
    if (!actor_is_animated(hero)) {
        arrive(hero, *controller, mount);
    }
}

GUEST_FUNCTION(sub_00080530, hero_animated_move_edge_enter);
void hero_animated_move_edge_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    auto& jump = controller->scratch<HeroGapJumpState>();
    const EdgeTarget& spot = controller->edge_target;
    spell_cast_end(hero, controller);
    jump.mode = spot.mode;
    jump.target = spot.placement;
    jump.start = scene_frame_world(hero->frame);
    hero_play(controller->gap_jump_models[spot.mode], PlayMode::once);

    // Where the animation alone would bring him, still with the turn he has at the start. delta is
    // then the missing way and the missing turn: if the animation covers 300 and the target is 340
    // away, the frame moves by 40.
    Mat4 carried = jump.start;
    carried.translation() += rotate(controller->gap_jump_offsets[spot.mode], jump.target);
    jump.delta = place_difference(carried, jump.target);
    jump.frame = spot.frame;
    jump.frame_world = spot.frame_world;
}

GUEST_FUNCTION(sub_00080640, hero_animated_move_edge_update);
void hero_animated_move_edge_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    auto& jump = controller->scratch<HeroGapJumpState>();
    const f64 first = controller->gap_jump_frames[jump.mode * 2], last = controller->gap_jump_frames[jump.mode * 2 + 1];
    const f64 frame = actor_animation_frame(hero);
    // Up to first he stays at the start, and from last on he has the whole delta. With the frames
    // 10 and 30, frame 15 gives 1 - 15 / 20 = 0.25. If both are equal, the division is not
    // reached.
    const f64 share = frame < first ? 0 : frame < last ? 1 - (last - frame) / (last - first) : 1;
    place_with_ground(hero, jump, place_along(jump.start, jump.delta, share));
    if (!actor_is_animated(hero)) {
        arrive(hero, *controller, jump);
    }
}

GUEST_FUNCTION(sub_00082DC0, hero_animated_move_slide_enter);
void hero_animated_move_slide_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    auto& slide = controller->scratch<HeroSlideState>();
    const SlideCandidate& offer = controller->slide_offer;
    spell_cast_end(hero, controller);
    slide.index = offer.index;
    slide.frame = offer.frame;
    slide.frame_world = scene_frame_world(offer.frame);
    slide.start = scene_frame_world(hero->frame);
    slide.target = offer.placement;
    // No offset of the animation is taken off here, so the frame itself covers the whole way.
    slide.delta = place_difference(slide.start, slide.target);
    hero_play(HeroModel::sliding_object, PlayMode::once);
    // Both flags have to be cleared before the first update: is_stopped would end it at once, and
    // is_in_place would stay set until push_frame.
    slide.is_in_place = false;
    slide.is_stopped = false;
}

GUEST_FUNCTION(sub_00082E80, hero_animated_move_slide_update);
void hero_animated_move_slide_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number push_frame{0x1FBC88, 30}, arrival_frame{0x1FBF9C, 20}, step{0x1FABBC, 0.05};
    constexpr f64 speed = 2;
    auto& slide = controller->scratch<HeroSlideState>();
    // While this is set, the end of the animation is not looked at either, so the update does not
    // leave the state.
    if (slide.is_stopped) {
        return;
    }
    const f64 frame = actor_animation_frame(hero);
    if (frame < push_frame) {
        // This comes to frame / 20, so 0.5 at frame 10 and 1 at frame 20. Doubled and capped
        // below, it has him at the target by frame 10, while is_in_place is set after frame 20 and
        // holds until push_frame.
        const f64 share = 1 - (arrival_frame - frame) * step;
        slide.is_in_place = slide.is_in_place || share > 1;
        scene_frame_move(hero->frame, place_along(slide.start, slide.delta, std::min(share * speed, 1.0)));
    } else {
        slide.is_in_place = false;
        // A slide that is under way keeps its phase and index.
        if (*slider_phase == PlaceMotion::none) {
            *slider_phase = PlaceMotion::start;
            *slider_index = slide.index;
        }
    }
    if (!actor_is_animated(hero)) {
        controller->state = HeroState::start_on_foot;
    }
}

}  // namespace title
