// Plays the scripted sequence in which the hero takes a level object, carries it and hands it over.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/carrying/held_object.h"

#include <algorithm>
#include <cstdio>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/files/file_path.h"
#include "title/hero/acting.h"
#include "title/hero/animations.h"
#include "title/hero/attached_effects.h"
#include "title/hero/controller.h"
#include "title/hero/controller_setup.h"
#include "title/hero/touching/interaction_tests.h"
#include "title/hero/touching/notice.h"
#include "title/hero/touching/pickup.h"
#include "title/levels/level_content.h"
#include "title/maths/matrix.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;
using Held = HeroHeldObjectState;

constexpr f32 rate = 36;  // of the models of the sequence

/// One that is missing is passed over.
void play(Ptr<MultiPartModel> model) {
    // A model that is not ready is skipped for good, since nothing here tries again. The callers
    // therefore test model_is_loading before they come here.
    if (model && multi_part_model_is_ready(model)) {
        multi_part_model_play_whole(model, PlayMode::once, rate, hero_blend);
    }
}

// Text longer than 63 characters is cut, and the name still ends with a zero.
void set_name(char (&name)[64], Ptr<char> text) {
    std::snprintf(name, sizeof(name), "%s", text.get());
}

Ptr<MultiPartModel> load(Hero hero, char (&name)[64]) {
    // Acts through its lifetime alone, so it has to stay in scope until the model has been
    // created.
    const FileFolder folder(animation_folder);
    return multi_part_model_create_for_object(hero, Ptr<char>::of(*name));
}

/// He finds out what he will receive, and sets off to the object.
void enter(Hero hero, Ptr<HeroController> controller) {
    const InteractionCandidate& offer = controller->held_object_offer;
    auto& held = controller->scratch<HeroHeldObjectState>();
    // Puts the phase back to beginning and the pointers to null, so it has to come before the
    // other assignments. The offer is read afterwards and must not lie in this scratch area.
    held = {};
    held.variant = offer.variant;
    set_name(held.first_model_name, Text{0x205AFC, "first held object"});
    set_name(held.second_model_name, Text{0x205AE4, "second held object 2"});
    set_name(held.third_model_name, receive_model_name);
    held.first_model = load(hero, held.first_model_name);

    hero_play_at(HeroModel::walking_slowly, PlayMode::once, rate);
    held.start = scene_frame_world(hero->frame);
    held.approach = held.target = offer.placement;
    held.source = offer.object;
    // The object before which he stands names the one that he receives. Without a name or a target
    // root the object stays null, and the later steps then run without it.
    const Ptr<char> name = named_object_text(offer.object, held_object_property);
    held.object = name && *hero_target_root ? named_object_find_part(*hero_target_root, name) : nullptr;
    const Ptr<NamedObject> effect = named_object_find_part(hero, hand_effect_suffix);
    held.effect = effect ? effect->frame : nullptr;
}
GUEST_SUBSTITUTE(sub_000829A0, enter);

/// He walks up to his place before the object.
void approach(Hero hero, Held& held) {
    constexpr f64 speed = 3;
    // A last frame equal to last_animation_frame is a marker and no length to divide by. It
    // becomes 0, and the share below is then 1, which puts him at the target at once.
    const f64 last = hero->models.last_frame == last_animation_frame ? 0 : hero->models.last_frame;
    // He arrives after a third of the animation: with 90 as the last frame, frame 15 gives 15 / 90
    // * 3 = 0.5, and from frame 30 on he stays at the target.
    const f64 share = last == 0 ? 1 : std::min(actor_animation_frame(hero) / last * speed, 1.0);
    scene_frame_move(hero->frame, place_between(held.start, held.target, share));
    if (!actor_is_animated(hero) && !model_is_loading(held.first_model)) {
        play(held.first_model);
        held.phase = Held::waiting;
        // Loading of these two starts only now, which is why wait has to ask for both before it
        // goes on.
        held.second_model = load(hero, held.second_model_name);
        held.third_model = load(hero, held.third_model_name);
        held.wait_time = named_object_number(held.source, held_variant_property, 0);
    }
}

/// The object hangs on the hero's hand from now on.
void take(Hero hero, Held& held) {
    play(held.third_model);
    held.phase = Held::holding;
    held.object_is_taken = true;
    if (held.object) {
        hero_notice_show_pickup(hero, held.object);
        named_object_switch_on(held.object);
    }
}

// The middle of the object, not its origin, comes to lie in the hand. With an unturned hand at (5,
// 100, 0) and a centre of (0, 10, 0), the origin goes to (5, 90, 0).
void follow_hand(Hero hero, const Held& held) {
    const Ptr<NamedObject> hand = named_object_find_part(hero, carry_node_name);
    if (hand && held.object) {
        Mat4 place = scene_frame_world(hand->frame);
        place.translation() -= rotate(held.object->centre, place);
        scene_frame_move(held.object->frame, place);
        scene_frame_skip_blend(held.object->frame);
    }
}

void wait(Hero hero, Held& held) {
    // The time may run out before the models are loaded. It then stops at -1 and stays negative,
    // so the sequence goes on as soon as they are there.
    held.wait_time = std::max<f32>(held.wait_time - *frame_duration, -1);
    if (held.wait_time < 0 && !model_is_loading(held.second_model) && !model_is_loading(held.third_model)) {
        take(hero, held);
        // Hold does this only from the next frame on, and the object has just been switched on, so
        // it needs its place in the hand now.
        follow_hand(hero, held);
    }
}

/// The effect in his hand tells that he has received the object.
void receive(Held& held) {
    effect_object_command(held.effect.as<EffectObject>(), EffectCommand::start, 1);
    // Null also marks that this has been done: hold calls here only while an effect is set, so the
    // event goes out once.
    held.effect = nullptr;
    if (held.object) {
        // Only bindings aimed at this very object get the event, and they get it before the object
        // is switched off.
        post_to_bindings(*object_received_event,
                         [&](const EventBinding& binding) { return binding.target == held.object; });
        named_object_switch_off(held.object);
    }
}

void end(HeroController& controller, Held& held) {
    if (!stick_is_pushed()) {  // else he walks on at once
        hero_play(HeroModel::standing, PlayMode::loop, 0);
    }
    // Goes over the addresses of the fields, so that the null below reaches the scratch area and
    // no released model stays in it.
    for (Ptr<MultiPartModel>* model : {&held.first_model, &held.second_model, &held.third_model}) {
        multi_part_model_release(*model);
        *model = nullptr;
    }
    controller.state = HeroState::start_on_foot;
}

void hold(Hero hero, HeroController& controller, Held& held) {
    constexpr Number receive_frame{0x2012B0, 90};
    follow_hand(hero, held);
    // Comes before the test for the end, so a long last frame can still hand the object over and
    // then finish.
    if (held.effect && actor_animation_frame(hero) > receive_frame) {
        receive(held);
    }
    if (!actor_is_animated(hero)) {
        end(controller, held);
    }
}

void update(Hero hero, Ptr<HeroController> controller) {
    auto& held = controller->scratch<HeroHeldObjectState>();
    held.unknown_493 = false;
    // One phase runs in each call. A phase set by approach or wait takes effect in the next one.
    switch (held.phase) {
        case Held::beginning:
            approach(hero, held);
            break;
        case Held::waiting:
            wait(hero, held);
            break;
        case Held::holding:
            hold(hero, *controller, held);
            break;
    }
}
GUEST_SUBSTITUTE(sub_00094DD0, update);

}  // namespace

}  // namespace title
