// The sequences in which the hero opens or searches an object and receives cards and items.
#include "title/hero/hero_pickup.h"

#include "title/actors/actor_record.h"
#include "title/effects/effect_family_b.h"
#include "title/effects/effect_list.h"
#include "title/hero/hero_acting.h"
#include "title/hero/hero_controller.h"
#include "title/hero/hero_notice.h"
#include "title/hero/hero_pickup_texts.h"
#include "title/hero/hero_prop_models.h"
#include "title/hero/hero_script_lists.h"
#include "title/maths/random_numbers.h"
#include "title/menus/collectibles/collectibles_screen_opening.h"
#include "title/models/anim_play_record.h"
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
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/commands/script_models.h"
#include "title/system/hero_state.h"
#include "title/system/shared_values.h"
#include "title/system/text_compare.h"

#include <algorithm>
#include <array>

#include "guest/substitute.h"

namespace title {

namespace {

using Hero = Ptr<ActorRecord>;

// Runs two sequences frame by frame, one for an object that holds a prize and one for a search,
// and pays out at the end of each. Both wait until the hero's animation is over, start the next
// model once it has loaded, show the object in his hand, and then switch it off, award cards or
// items and return him to the on-foot state. Progress is kept in the controller's scratch area: a
// phase number in the first sequence, the slots not yet emptied in the second. Prizes are chosen
// by comparing the file name in an object's definition, and a null object matches no name.
bool is_named(Ptr<NamedObject> object, Ptr<char> name) {
    return object && text_compare(object->definition->file_name, name) == 0;
}

s32 random_card() {
    // The cast cuts towards zero, so a product of -2.7 gives 1 + 2 = card 3, and any product
    // strictly between -1 and 1 gives card 1.
    return 1 - static_cast<s32>(random_f32() * *shared_number_2017E4);
}

void give_card(s32 card) {
    card_award(static_cast<u32>(card));
    collectibles_screen_show_card(card);
}

void give_five_cards() {
    std::array<s32, 5> cards;
    // Five separate draws, so the same card can come up more than once; the award and the screen
    // must get the same five numbers.
    std::ranges::generate(cards, random_card);
    card_award_five(cards[0], cards[1], cards[2], cards[3], cards[4]);
    collectibles_screen_show_five_cards(cards[0], cards[1], cards[2], cards[3], cards[4]);
}

struct ItemOfName {
    Ptr<char> name;
    s16 item;
};
constexpr ItemOfName items_of_names[] = {
    {item_17_prize_1_name, 17}, {item_17_prize_2_name, 17}, {item_17_prize_3_name, 17}, {item_17_prize_4_name, 17},
    {item_19_prize_name, 19},   {item_16_prize_name, 16},   {item_31_prize_name, 31},   {item_20_prize_name, 20},
    {item_18_prize_name, 18},   {item_30_prize_name, 30},
};

/// What he finds when he searches something.
void give_found(Ptr<NamedObject> object) {
    if (is_named(object, card_prize_name)) {
        give_card(random_card());
    } else if (is_named(object, card_pack_prize_name)) {
        give_five_cards();
    }
    // Runs after a card prize too, but stops at the first matching name, so at most one item is
    // awarded. A null object or an unlisted name gives nothing here.
    for (const ItemOfName& entry : items_of_names) {
        if (is_named(object, entry.name)) {
            item_award(Item(entry.item));
            return;
        }
    }
}

/// What he gets from an object that gives a prize: random cards, or the one that the object holds.
void give_prize(const HeroCardState& card) {
    // The prize's name decides first; the number held by the source counts only when the prize is
    // neither a card pack nor a single card.
    if (is_named(card.prize, card_pack_prize_name)) {
        give_five_cards();
    } else if (is_named(card.prize, card_prize_name)) {
        give_card(random_card());
    } else if (const auto number = named_object_get_property(card.source, card_property).as<f32>()) {
        give_card(static_cast<s32>(*number));
        // The opened mark is set only for a card taken from the source's own number, and only if
        // the source has that property.
        if (const auto is_opened = named_object_get_property(card.source, opened_property).as<f32>()) {
            *is_opened = 1;
        }
    }
}

/// The object goes into his hand, an effect shows it, and a notice tells what it is.
void hand_over(Hero hero, Ptr<NamedObject> object, Ptr<SceneFrame>& effect) {
    const Ptr<NamedObject> hand = named_object_find_part(hero, carry_node_name);
    // Without a hand node the object is neither switched on nor moved, yet the effect and the
    // notice below still follow.
    if (object && hand) {
        named_object_switch_on(object);
        // The object becomes a sibling of the hero, not a child of the hand, so it takes the
        // hand's place as it is at this moment.
        scene_frame_change_parent(object->frame, scene_frame_parent(hero->frame));
        scene_frame_place(object->frame, scene_frame_world(hand->frame), true);
    }
    if (effect) {
        effect_object_command(effect.as<EffectObject>(), EffectCommand::start, 1);
        // Clears the caller's own field through the reference, so the same effect cannot be
        // started a second time.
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

// Takes the pointer by reference so that the state's slot becomes null; the search relies on this
// to find its next model.
void release(Ptr<MultiPartModel>& model) {
    if (model) {
        multi_part_model_release(model);
        model = nullptr;
    }
}

constexpr f32 model_rate = 36;

/// Plays a model of the sequence once it is loaded; one that is missing is passed over.
bool play_next(Ptr<MultiPartModel> model) {
    // False means only that the model is still loading, and the caller tries again on a later
    // frame. A null model gives true, so the sequence moves on without it.
    if (model && !multi_part_model_is_ready(model)) {
        return false;
    }
    if (model) {
        multi_part_model_play(model, PlayMode::once, 0, last_animation_frame, model_rate, hero_blend);
    }
    return true;
}

/// He steps up to the object, opens it and receives the prize.
void update_card(Hero hero, Ptr<HeroController> controller) {
    // Phases 0 and 10 are handled alike here; both lead to 1 and then 2.
    enum Phase : u8 { steps_up = 0, steps_up_elsewhere = 10, opens = 1, receives = 2 };
    auto& card = controller->scratch<HeroCardState>();
    // Comes before the animation check, so he is placed once more on the frame in which the
    // animation has ended, and goes on being placed while the first model loads.
    if (card.phase == steps_up || card.phase == steps_up_elsewhere) {
        const f64 share = hero_animation_share(hero, HeroModel::taking_card);
        scene_frame_place(hero->frame, place_between(card.start, card.target, share), true);
    }
    if (hero_is_animated(hero)) {
        return;
    }
    switch (card.phase) {
        case steps_up:
        case steps_up_elsewhere:
            if (play_next(card.first_model)) {
                card.phase = opens;
            }
            break;
        case opens:
            if (play_next(card.third_model)) {
                // Tied to the start of the third model and to the phase change, so it happens
                // once, not on each frame of waiting.
                hand_over(hero, card.prize, card.effect);
                card.phase = receives;
            }
            break;
        case receives:
            // Only switches the object off; the pointer stays valid for the name comparison in the
            // next call.
            put_away(card.prize);
            give_prize(card);
            release(card.first_model);
            release(card.second_model);
            release(card.third_model);
            controller->state = HeroState::start_on_foot;
            break;
    }
}
GUEST_SUBSTITUTE(sub_00093630, update_card)

/// He searches with one movement after the other, then holds up what he has found. A place is searched only once.
void update_search(Hero hero, Ptr<HeroController> controller) {
    constexpr u8 is_searched = 2;
    auto& search = controller->scratch<HeroSearchState>();
    if (hero_is_animated(hero)) {
        return;
    }
    // The first filled slot is the next movement. With slots A, empty, C, he plays A, then C, and
    // the call after that finds none and pays out.
    const auto next = std::ranges::find_if(search.models, [](Ptr<MultiPartModel> model) { return bool(model); });
    if (next != std::end(search.models)) {
        if (!play_next(*next)) {
            return;
        }
        // What he found is shown only with the movement in the last slot; if that slot is empty,
        // the award below still takes place.
        if (next == std::end(search.models) - 1) {
            hand_over(hero, search.object, search.effect);
        }
        // Emptying the slot is what moves the search on; if it stayed filled, the same movement
        // would start again each time he came to rest.
        release(*next);
        return;
    }
    put_away(search.object);
    give_found(search.object);
    // Sets bit 2 and keeps the other flags of this list entry; the index comes from the offer in
    // the controller, which must still be the one he accepted.
    hero_list_2_flags[controller->search_offer.index] |= is_searched;
    controller->state = HeroState::start_on_foot;
}
GUEST_SUBSTITUTE(sub_000942E0, update_search)

}  // namespace

}  // namespace title
