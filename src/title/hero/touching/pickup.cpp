// The sequences in which the hero opens or searches an object and receives cards and items.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hero/touching/pickup.h"

#include <algorithm>
#include <array>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/prop_object.h"
#include "title/effects/borrowed_effects.h"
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
#include "title/hero/touching/usable_places.h"
#include "title/levels/level_content.h"
#include "title/maths/matrix.h"
#include "title/maths/random_numbers.h"
#include "title/menus/collectibles/collectibles_screen_opening.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_object_trees.h"
#include "title/objects/named_objects.h"
#include "title/progress/card_award.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/rooms/level_slots.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/script_context.h"
#include "title/script/script_machine.h"
#include "title/sound/object_sound.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/hero_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;

// A null object matches no name, which give_found and give_prize rely on when there is no prize.
bool is_named(Ptr<NamedObject> object, Ptr<char> name) {
    return object && text_equals(object->definition->file_name, name);
}

// The product lies between -100 and 0 and is cut toward zero, so a random number below 1 gives a
// card from 1 to 100. For example 0.257 gives -25.7, then -25, then card 26.
s32 random_card() {
    constexpr Number negative_card_count{0x2017E4, -100};
    return 1 - static_cast<s32>(random_f32() * negative_card_count);
}

void give_card(s32 card) {
    card_award(static_cast<u32>(card));
    collectibles_screen_show_card(card);
}

// The five are drawn independently and may repeat. They are drawn once and kept, so that the
// screen shows the same cards that were awarded.
void give_five_cards() {
    std::array<s32, 5> cards;
    std::ranges::generate(cards, random_card);
    card_award_five(cards[0], cards[1], cards[2], cards[3], cards[4]);
    collectibles_screen_show_five_cards(cards[0], cards[1], cards[2], cards[3], cards[4]);
}

struct ItemOfName {
    Ptr<char> name;
    s16 item;
};
// Several names may lead to the same item, as the four for 17 do. give_found stops at the first
// match.
constexpr ItemOfName items_of_names[] = {
    {Text{0x206138, "prize 17 a"}, 17}, {Text{0x206120, "prize 17 b"}, 17}, {Text{0x206104, "prize 17 c"}, 17},
    {Text{0x2060E8, "prize 17 d"}, 17}, {item_19_prize_name, 19},           {Text{0x2060D0, "prize 16"}, 16},
    {follower_prize_name, 31},          {Text{0x2060B8, "prize 20"}, 20},   {item_18_prize_name, 18},
    {throwable_prize_name, 30},
};

/// The hero's effect that shows something in his hand.
Ptr<SceneFrame> effect_of(Hero hero) {
    // Null when the hero has no such part; hand_over then leaves the effect out.
    const Ptr<NamedObject> effect = named_object_find_part(hero, hand_effect_suffix);
    return effect ? effect->frame : nullptr;
}

Ptr<MultiPartModel> load(Hero hero, Ptr<char> name) {
    // Has to stay a named variable, so that it lives until the model has been created.
    const FileFolder folder(animation_folder);
    return multi_part_model_create_for_object(hero, name);
}

}  // namespace

GUEST_FUNCTION(sub_000825E0, hero_pickup_search_enter);
void hero_pickup_search_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    // update_search plays these in the order given and hands the object over at the last one, so
    // receive_model_name must stay at the end.
    constexpr Ptr<char> names[] = {Text{0x205AAC, "search 1"}, Text{0x205A9C, "search 2"}, Text{0x205A8C, "search 3"},
                                   Text{0x205A78, "search 4"}, receive_model_name};
    spell_cast_end(hero, controller);
    // The scratch state is not cleared as a whole here, so a new member needs a value of its own.
    // The start is filled in by approach, which has_begun tells to do so on the first update.
    auto& search = controller->scratch<HeroSearchState>();
    search.frame = controller->search_offer.frame;
    search.has_begun = search.has_opened = false;
    search.effect = effect_of(hero);
    hero_play(HeroModel::searching, PlayMode::once);
    std::ranges::transform(names, search.models, [&](Ptr<char> name) { return load(hero, name); });
    // The index is the one that the test put into the offer; update_search uses it again to mark
    // the place as searched.
    search.object = search_place_contents[controller->search_offer.index];
    search.is_card = is_named(search.object, card_prize_name);
}

namespace {

constexpr Number uncommon{0x200FBC, 14};  // of prizes 0, 3 and 7, in hundredths

struct Prize {
    Ptr<char> name;
    Ptr<const f32> weight;  // in hundredths
};
constexpr Number rare{0x204FAC, 2.5}, common{0x1FB4D4, 15};
// The weights add up to 88 hundredths, so in about 12 draws of 100 none of these is chosen and
// draw_prize falls back on the place's own prize. Raising a weight takes from that rest, and
// beyond a sum of 100 the last entries would lose their share.
constexpr Prize prizes[] = {
    {Text{0x205A2C, "prize 0"}, uncommon},
    {Text{0x205A20, "prize 1"}, rare},
    {Text{0x205A14, "prize 2"}, rare},
    {Text{0x205A04, "prize 3"}, uncommon},
    {Text{0x2059FC, "prize 4"}, rare},
    {Text{0x2059F0, "prize 5"}, rare},
    {Text{0x2059E4, "prize 6"}, common},
    {Text{0x2059D8, "prize 7"}, uncommon},
    {Text{0x2059CC, "prize 8"}, Number{0x1FABEC, 5}},
    {Text{0x2059B8, "prize 9"}, Number{0x1FAA0C, 1}},
    {Text{0x2059A8, "prize 10"}, common},
};

/// The object of the level that a text names, by its owner there.
Ptr<NamedObject> prize_named(Ptr<char> name) {
    // Null for a missing name, for a missing root and for a prize that this level does not have.
    return name && *hero_target_root ? named_object_find_part(*hero_target_root, name) : nullptr;
}

Ptr<NamedObject> prize_of_property(Ptr<NamedObject> source, Ptr<char> property) {
    const Ptr<char> name = named_object_text(source, property);
    return name ? prize_named(name) : nullptr;
}

/// What a place gives that wants beans: something sure when that is due, else something by chance.
Ptr<NamedObject> draw_prize(Ptr<NamedObject> source, Ptr<NamedObject> otherwise) {
    constexpr Number hundredth{0x1FABC8, 0.01};
    const auto due = named_object_get_property(source, sure_prize_count_property).as<f32>();
    // The count is set back to 0 in the object itself, so the sure prize comes once until
    // something raises the count again. If its name leads nowhere the result is null; no draw
    // follows.
    if (due && *due > 0.5f) {
        *due = 0;
        return prize_of_property(source, sure_prize_property);
    }
    const f64 chance = random_f32();
    f32 sum = 0;
    for (const Prize& prize : prizes) {
        // Walks up the running sum until it passes the random number: 0.15 is not below 0.14 after
        // the first entry, but is below 0.165 after the second, so prize 1 is chosen. A chosen
        // prize that the level lacks gives null and not the fallback.
        sum = static_cast<f32>(sum + *prize.weight * hundredth);
        if (sum > chance) {
            return prize_named(prize.name);
        }
    }
    return otherwise;
}

// Drawing uses up a random number and may reset the sure prize, so this is called once for each
// sequence and the result kept in the card state.
Ptr<NamedObject> choose_prize(Ptr<NamedObject> source) {
    const Ptr<NamedObject> own = prize_of_property(source, prize_property);
    return source->class_number == ObjectClass::paid_card_place ? draw_prize(source, own) : own;
}

// Without a property the offset is half the prize's height, which lets it hang from the hand by
// its top if its origin is in its middle. No prize gives a zero offset.
Vec3 offset_of(Ptr<NamedObject> prize) {
    constexpr Text prize_offset_property{0x20599C, "offset"};  // where the prize is held
    if (!prize) {
        return {};
    }
    const auto offset = named_object_get_property(prize, prize_offset_property).as<Vec3>();
    return offset ? *offset : Vec3{0, prize->half_extents.y, 0};
}

// Splits the animation between begin_opening, which plays up to this frame, and play_place_on,
// which goes on from it. Both must use the same frame or the place jumps.
constexpr u32 opening_end = 63;  // frame of the place's own animation at which it stands open

/// He opens the place himself.
void begin_opening(Hero hero, HeroCardState& card) {
    constexpr Number slower{0x1FAC2C, 0.8};
    hero_play(HeroModel::taking_card, PlayMode::once);
    // The place moves at 0.8 of the rate of the hero's own movement. If that were 30, the place
    // would run at 24 and take about 2.6 seconds for its 63 frames.
    multi_part_def_swap_and_play(card.source->models, PlayMode::once, 0, opening_end,
                                 static_cast<f32>(hero_models[HeroModel::taking_card].rate * slower), 0);
    // Requested while he is still opening the place, so loading can go on during that movement;
    // update_card waits for each model before it plays it.
    card.first_model = load(hero, Text{0x20596C, "card 1"});
    card.second_model = load(hero, Text{0x20595C, "card 2"});
    card.third_model = load(hero, receive_model_name);
}

// Decides how the sequence starts, whether the place goes on moving and how many cards a pack
// yields. The source must be set before this is asked.
bool is_opened_by_hero(const HeroCardState& card) {
    const ObjectClass place = card.source->class_number;
    return place == ObjectClass::card_place || place == ObjectClass::paid_card_place;
}

/// The place opens by its script. In each level the first one who waits for the prize hears of it.
void begin_receiving(Hero hero, const HeroController& controller, HeroCardState& card) {
    constexpr Text prize_script_name{0x205978, "give"};  // script of the object
    // Must equal steps_up_elsewhere in update_card, which picks the hero's animation by it.
    constexpr u8 elsewhere = 10;
    for (const LevelSlot& level : level_slots.first(*level_slot_count)) {
        const auto bindings = items(level.bindings, level.binding_count);
        // Finds the first binding in this level that waits for the received event with the prize
        // as its target; later ones in the same level are not told.
        const auto binding = std::ranges::find_if(bindings, [&](Ptr<EventBinding> each) {
            return each->type == *object_received_event && each->target == card.prize;
        });
        // Without the test of the prize, a binding that has no target would match a missing prize.
        if (card.prize && binding != bindings.end()) {
            event_binding_post(*binding, 0);
        }
    }
    hero_play(HeroModel::taking_other_card, PlayMode::once);
    card.phase = elsewhere;
    object_sound_attach(controller.lift_sound);
    // The first two models stay null, so update_card has nothing to play for them and passes
    // through those phases to the receiving movement.
    card.third_model = load(hero, receive_model_name);
    if (const Ptr<ScriptProgram> script = named_object_find_script(card.source, prize_script_name)) {
        script_context_start(card.source, script);
    }
}

}  // namespace

GUEST_FUNCTION(sub_00081D60, hero_pickup_card_enter);
void hero_pickup_card_enter(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    constexpr f32 approach_distance = 15;

    spell_cast_end(hero, controller);
    const InteractionCandidate& offer = controller->card_offer;
    auto& card = controller->scratch<HeroCardState>();
    // Clearing sets the phase to 0, which is steps_up, and empties the models. begin_receiving
    // depends on the latter and replaces the former.
    card = {};
    card.effect = effect_of(hero);
    card.start = scene_frame_world(hero->frame);
    card.target = card.approach = offer.placement;
    // Lies 15 units behind the target, against the direction in which he will face.
    card.approach.translation() -= card.target.axis(2) * approach_distance;
    // Takes in the axes as well as the position, so the difference covers the turn too.
    for (int i = 0; i < 4; ++i) {
        card.delta.rows[i] = card.target.rows[i] - card.start.rows[i];
    }
    card.source = offer.object;
    // The source has to be known first, and the prize before begin_receiving, which looks for
    // bindings that name it.
    card.prize = choose_prize(card.source);
    card.prize_offset = offset_of(card.prize);

    if (is_opened_by_hero(card)) {
        begin_opening(hero, card);
    } else {
        begin_receiving(hero, *controller, card);
    }
    hero_placed_effect_play(scene_frame_world(card.source->frame));
    // A cover is optional; where the place has one, it disappears as soon as the sequence begins.
    if (const Ptr<NamedObject> cover = named_object_find_part(card.source, Text{0x205954, "_cover"})) {
        named_object_switch_off(cover);
    }
}

namespace {

/// What he finds when he searches something.
void give_found(Ptr<NamedObject> object) {
    if (is_named(object, card_prize_name)) {
        give_card(random_card());
    } else if (is_named(object, card_pack_prize_name)) {
        give_five_cards();
    }
    // A name found in neither the cards nor this table gives nothing, and so does a null object.
    for (const ItemOfName& entry : items_of_names) {
        if (is_named(object, entry.name)) {
            item_award(Item(entry.item));
            return;
        }
    }
}

/// What he gets from an object that gives a prize: random cards, or the one that the object holds.
void give_prize(const HeroCardState& card) {
    constexpr Text card_property{0x204CEC, "card"};  // number of the card that an object holds
    // The order of the cases matters: a pack gives five cards where the hero opens the place
    // himself and one elsewhere. Only a prize that is neither pack nor card lets the source's own
    // card number count.
    if (is_named(card.prize, card_pack_prize_name) && is_opened_by_hero(card)) {
        give_five_cards();
    } else if (is_named(card.prize, card_pack_prize_name)) {
        give_card(random_card());  // the other places give a single one
    } else if (is_named(card.prize, card_prize_name)) {
        give_card(random_card());
    } else if (const auto number = named_object_get_property(card.source, card_property).as<f32>()) {
        // The number is held as a float and cut to a whole one. Setting opened_property afterwards
        // makes the pickup test refuse the object from then on, unless it is a paid place.
        give_card(static_cast<s32>(*number));
        if (const auto is_opened = named_object_get_property(card.source, opened_property).as<f32>()) {
            *is_opened = 1;
        }
    }
}

/// The object goes into his hand, an effect shows it, and a notice tells what it is.
void hand_over(Hero hero, Ptr<NamedObject> object, const Vec3& grip, Ptr<SceneFrame>& effect) {
    const Ptr<NamedObject> hand = named_object_find_part(hero, carry_node_name);
    // Without a hand the object is not shown or moved, but the effect and the notice still follow.
    if (object && hand) {
        named_object_switch_on(object);
        // The object becomes a sibling of the hero and not a child of his hand, so it is placed
        // here once and does not hang on the hand's frame. The parent changes first, then the
        // object is moved to its world place.
        scene_frame_change_parent(object->frame, scene_frame_parent(hero->frame));
        Mat4 place = scene_frame_world(hand->frame);
        // Brings the grip point, not the origin, to the hand: a grip of 0, 5, 0 puts the origin 5
        // units below the hand along the hand's own y axis.
        place.translation() -= rotate(grip, place);
        scene_frame_move(object->frame, place);
    }
    if (effect) {
        effect_object_command(effect.as<EffectObject>(), EffectCommand::start, 1);
        // Clears the pointer in the caller's state, so the effect is started once.
        effect = nullptr;
    }
    if (object) {
        hero_notice_show_pickup(hero, object);
    }
}

void put_away(Ptr<NamedObject> object) {
    if (object) {
        named_object_switch_off(object);
    }
}

// Takes the pointer by reference to empty it in the state itself; update_search passes over an
// emptied model on its next run.
void release(Ptr<MultiPartModel>& model) {
    multi_part_model_release(model);
    model = nullptr;
}

// Frames in a second of what he does with both hands, before and when he holds up what he has received.
constexpr f32 handling_rate = 30, receiving_rate = 36;

/// Plays a model of the sequence; false for one that is missing.
bool play(Ptr<MultiPartModel> model, f32 rate) {
    // A model that is there but not ready also gives false. update_card goes on regardless, while
    // update_search takes it as a sign to try the next model.
    const bool is_ready = model && multi_part_model_is_ready(model);
    if (is_ready) {
        multi_part_model_play_whole(model, PlayMode::once, rate, hero_blend);
    }
    return is_ready;
}

/// The place that he has opened goes on moving while he takes out what lies there.
void play_place_on(const HeroCardState& card) {
    // Where a script opens the place, its animation is left to that script.
    if (is_opened_by_hero(card)) {
        multi_part_def_swap_and_play(card.source->models, PlayMode::once, opening_end, last_animation_frame,
                                     handling_rate, 0);
    }
}

/// He steps up to the object, opens it and receives the prize.
void update_card(Hero hero, Ptr<HeroController> controller) {
    enum Phase : u8 { steps_up = 0, steps_up_elsewhere = 10, opens = 1, reaches_in = 2, receives = 3 };
    auto& card = controller->scratch<HeroCardState>();
    if (card.phase == steps_up || card.phase == steps_up_elsewhere) {
        const HeroModel model = card.phase == steps_up ? HeroModel::taking_card : HeroModel::taking_other_card;
        const f64 share = hero_animation_share(hero, model);
        // Runs on every update of the two stepping phases, before the check below, so he glides to
        // his place in time with the animation. Later phases leave him where he is.
        scene_frame_move(hero->frame, place_between(card.start, card.target, share));
    }
    // Holds the phase until the current movement has ended, so each case below begins with the
    // hero at rest.
    if (actor_is_animated(hero)) {
        return;
    }
    switch (card.phase) {
        case steps_up:
        case steps_up_elsewhere:
            // While the model loads the phase stays as it is and the next update asks again. Once
            // loading is over the phase moves on even if there was nothing to play.
            if (!model_is_loading(card.first_model)) {
                play(card.first_model, handling_rate);
                play_place_on(card);
                card.phase = opens;
            }
            break;
        case opens:
            if (!model_is_loading(card.second_model)) {
                play(card.second_model, handling_rate);
                card.phase = reaches_in;
            }
            break;
        case reaches_in:
            if (!model_is_loading(card.third_model)) {
                play(card.third_model, receiving_rate);
                // Handed over as the receiving movement starts, so the prize is in view while he
                // holds it up.
                hand_over(hero, card.prize, card.prize_offset, card.effect);
                card.phase = receives;
            }
            break;
        case receives:
            // The prize is switched off but its name is still needed by give_prize. The award
            // comes at the very end, so a sequence broken off earlier gives nothing.
            put_away(card.prize);
            give_prize(card);
            release(card.first_model);
            release(card.second_model);
            release(card.third_model);
            controller->state = HeroState::start_on_foot;
            break;
    }
}
GUEST_SUBSTITUTE(sub_00093630, update_card);

/// While he begins to search he comes to his place there.
void approach(Hero hero, const SearchCandidate& offer, HeroSearchState& search) {
    // The start is taken on the first update and not on entering, and then kept, since later
    // updates move the hero himself.
    if (!search.has_begun) {
        search.start = scene_frame_world(hero->frame);
        search.has_begun = true;
    }
    // Once a later model plays, he is no longer moved. The full share of 1 after the animation has
    // ended sets him exactly on his place.
    if (hero->models.last_played == hero_models[HeroModel::searching].model) {
        const f64 share = actor_is_animated(hero) ? hero_animation_share(hero, HeroModel::searching) : 1;
        scene_frame_move(hero->frame, place_between(search.start, offer.placement, share));
    }
}

/// He searches with one movement after the other, then holds up what he has found. A place is searched only once.
void update_search(Hero hero, Ptr<HeroController> controller) {
    auto& search = controller->scratch<HeroSearchState>();
    approach(hero, controller->search_offer, search);
    if (actor_is_animated(hero)) {
        return;
    }
    // The lid starts once, when the first movement has ended. From then on lid_phase also keeps
    // other places from being offered.
    if (!search.has_opened) {
        search.has_opened = true;
        *lid_phase = PlaceMotion::start;
    }
    // Each update walks the list from the start. The model that has just ended is the last played
    // one and is released, then the next one is started and the walk stops. Missing models are
    // passed over, so the code after the loop is reached when none is left to play.
    for (Ptr<MultiPartModel>& model : search.models) {
        const bool is_next = model && model != hero->models.last_played;
        // Returning before the handing over below keeps that from being repeated on every update
        // while the last model loads.
        if (is_next && model_is_loading(model)) {
            return;
        }
        const bool is_last = &model == std::end(search.models) - 1;
        if (is_next && is_last) {
            hand_over(hero, search.object, offset_of(search.object), search.effect);
        }
        if (is_next && play(model, is_last ? receiving_rate : handling_rate)) {
            return;
        }
        release(model);
    }
    put_away(search.object);
    give_found(search.object);
    // Marked at the end and not on entering, so a search that is broken off leaves the place open
    // to another try.
    search_place_flags[controller->search_offer.index] |= is_searched;
    controller->state = HeroState::start_on_foot;
}
GUEST_SUBSTITUTE(sub_000942E0, update_search);

}  // namespace

}  // namespace title
