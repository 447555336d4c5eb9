// An object fills one of the hero's vessels.
#include "title/hero/touching/reward.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/controller.h"
#include "title/hero/touching/interaction_tests.h"
#include "title/hud/context_action.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/hero_state.h"
#include "title/system/text_compare.h"

namespace title {

// Keeps what hero_reward_update needs until the animation ends: the object and both ends of the
// hero's way. The start has to be a copy, because his frame moves during the state.
GUEST_FUNCTION(sub_0007DC90, hero_reward_enter);
void hero_reward_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    const FacingPlacement& offer = controller->reward_offer;
    auto& reward = controller->scratch<HeroRewardState>();
    // show_vessel only counts this up, so it must begin at 0 or the vessel would not appear.
    reward.phase = 0;
    reward.object = offer.object;
    // Only the reward's own offer is withdrawn; a different action on offer stays.
    if (context_action_get() == ContextAction::reward) {
        context_action_offer(ContextAction::none);
    }
    hero_play(HeroModel::reward, PlayMode::once);
    reward.start = scene_frame_world(hero->frame);
    reward.target = offer.placement;
    post_to_bindings(*item_filled_event, [&](const EventBinding& binding) { return binding.target == offer.object; });
}

/// The vessel shows in his hand for a part of the animation.
static void show_vessel(Ptr<ActorRecord> hero, HeroRewardState& reward, f64 frame) {
    constexpr Number first{0x1FBC88, 30}, last{0x1FB604, 180};
    constexpr Text reward_item_frame_name{0x2058F4, "vessel"};  // frame below the hero's that shows the item
    enum Phase : u8 { before = 0, shown = 1, afterwards = 2 };
    // The phase rises by one step per call at most. If the animation leaps from frame 20 to 190,
    // this call shows the vessel and the next one hides it.
    const bool changes = (reward.phase == before && frame >= first) || (reward.phase == shown && frame >= last);
    if (!changes) {
        return;
    }
    ++reward.phase;
    if (const Ptr<SceneFrame> vessel = scene_frame_find(hero->frame, reward_item_frame_name, 0)) {
        vessel->set(SceneFrame::hidden, reward.phase == afterwards);
    }
}

/// He gets a full vessel for the empty one.
static void fill_vessel(HeroController& controller, Ptr<NamedObject> object) {
    constexpr Text type_property{0x204FF4, "type"};
    constexpr f32 full = 2;
    const Ptr<char> type = named_object_text(object, type_property);
    // An object without a type, or with any other type, fills the first vessel.
    const bool fills_second = type && text_equals(type, second_vessel_filler_type);
    item_use_up(fills_second ? Item::second_vessel : Item::first_vessel);
    item_award(fills_second ? Item::full_second_vessel : Item::full_first_vessel);
    // The items are exchanged even when there is no fill value to set.
    if (const Ptr<f32> fill = fills_second ? controller.second_vessel_fill : controller.first_vessel_fill) {
        *fill = full;
    }
}

GUEST_FUNCTION(sub_0007DD80, hero_reward_update);
void hero_reward_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr Number speed{0x1FBF9C, 20};  // he is there after a small part of the animation

    auto& reward = controller->scratch<HeroRewardState>();
    show_vessel(hero, reward, actor_animation_frame(hero));
    // At 0.025 of the animation he is halfway, and from 0.05 on the limit of 1 holds him at the
    // target. Each step is reckoned from the stored start, so no error adds up.
    const f64 share = std::min(hero_animation_share(hero, HeroModel::reward) * speed, 1.0);
    scene_frame_move(hero->frame, place_between(reward.start, reward.target, share));
    // The exchange waits for the end of the animation and uses the object noted on entry, not the
    // controller's present offer. The new state then ends the sequence.
    if (!actor_is_animated(hero)) {
        fill_vessel(*controller, reward.object);
        controller->state = HeroState::start_on_foot;
    }
}

}  // namespace title
