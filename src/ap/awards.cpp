// Reports what the player finds, and leaves out what he is to get from the multiworld.
//
// The game awards cards and items here. What the multiworld gives comes by the unhooked functions.
#include <algorithm>
#include <cstdio>
#include <utility>

#include "ap/bridge.h"
#include "ap/check_keys.h"
#include "ap/milestones.h"
#include "title/actors/actor_record.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/hero/controller.h"
#include "title/hero/touching/pickup.h"
#include "title/hero/touching/usable_places.h"
#include "title/objects/named_objects.h"
#include "title/progress/card_award.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/system/player_progress.h"

using namespace ap;

namespace title {

namespace {

// hero_pickup_search_update sets it around the game's own update, and report_search takes it away.
// If it is null after that update, something was awarded meanwhile.
Ptr<NamedObject> searched_object;  // while the hero searches and has found nothing yet

/// Reports the spot once. Its name stands behind that of the room: Hall.Chest02.
void report_search() {
    // Taken away before any test, so a second award in the same search reports nothing, and
    // hero_pickup_search_update sees the find even with the multiworld off.
    const Ptr<NamedObject> object = std::exchange(searched_object, nullptr);
    if (!object || !app::multiworld_is_enabled()) {
        return;
    }
    const std::string name = key_text(object->name);
    // For Hall.Chest02, find gives 4 and the rest from 5 on becomes chest02. Without a dot, npos +
    // 1 is 0 and the whole name stays.
    const std::string spot = lower_case(name.substr(name.find('.') + 1));
    if (spot.empty()) {
        return;
    }
    // The spot is reported under two keys, without and with the level number. Only the second is
    // looked up for the message.
    ap::report_check(check_key("search", spot));
    const std::string key = check_key("search", level_number(), spot);
    if (!ap::is_known(key)) {
        std::fprintf(stderr, "[AP] searched %s: not a check in this catalog\n", key.c_str());
    }
    ap::report_check(key);
}

bool comes_from_multiworld(s16 item) {
    constexpr s16 spells[] = {Spell::knock_back, Spell::light, Spell::cutting,
                              Spell::bounce,     Spell::fire,  Spell::unlock};
    constexpr s16 quest_items[] = {20, Item::first_vessel, 38, 39, 40, 41, 42, 43};
    const bool is_left_to_it = std::ranges::count(spells, item) || std::ranges::count(quest_items, item);
    return is_left_to_it && app::multiworld_is_active();
}

bool card_comes_from_multiworld(u32 card) {
    // Cards count from 1, so 0 and numbers beyond the table go to the game as usual. The temporary
    // block serves only to get the table's size.
    return card >= 1 && card <= std::size(ProgressBlock{}.card_counts) && app::multiworld_is_active();
}

u32 left_out_count = 0;  // of what the game would have awarded

/// Whether something that the player pays for was left out while he got it.
bool is_left_out(auto get) {
    // The counter is never set back. Only a change during the call matters, so its value from
    // earlier awards does no harm.
    const u32 before = left_out_count;
    get();
    return left_out_count != before;
}

}  // namespace

GUEST_FUNCTION(sub_000942E0, hero_pickup_search_update);
void hero_pickup_search_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    // Object and place are read before the game's update, which may change the hero's state.
    const Ptr<NamedObject> object = controller->scratch<HeroSearchState>().object;
    const u32 place = controller->search_offer.index;
    searched_object = object;
    hero_pickup_search_update_unhooked(hero, controller);
    const bool has_found = object && !searched_object;
    searched_object = nullptr;
    // The place counts as searched even if the award was left out, since report_search runs before
    // that is decided. The comparison keeps the index inside the table.
    if (has_found && place < *search_place_count) {
        search_place_flags[place] |= is_searched;
    }
}

GUEST_FUNCTION(sub_0003E9A0, card_award);
void card_award(u32 card) {
    report_search();
    if (card_comes_from_multiworld(card)) {
        std::fprintf(stderr, "[AP] wizard card %u from the game left out (the multiworld's instead)\n", card);
        ++left_out_count;
        return;
    }
    card_award_unhooked(card);
}

GUEST_FUNCTION(sub_00041D20, item_award);
s32 item_award(Item item) {
    report_search();
    if (comes_from_multiworld(item)) {
        std::fprintf(stderr, "[AP] item %d from the game left out (the multiworld's instead)\n", item);
        ++left_out_count;
        // The caller gets 0, as no award has taken place.
        return 0;
    }
    return item_award_unhooked(item);
}

GUEST_FUNCTION(sub_00046210, item_buy);
void item_buy(Item item, s32 price) {
    if (is_left_out([&] { item_buy_unhooked(item, price); })) {
        // The game's purchase has already taken the price: 100 beans less 30 are 70, and this
        // makes them 100 again.
        player_progress->bean_count += static_cast<s16>(price);  // before anybody has seen them go
    }
}

GUEST_FUNCTION(sub_00093630, hero_pickup_card_update);
void hero_pickup_card_update(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    // Fetched before the update, because the hero's scratch state may serve something else
    // afterwards.
    const Ptr<NamedObject> place = controller->scratch<HeroCardState>().source;
    const bool is_empty = is_left_out([&] { hero_pickup_card_update_unhooked(hero, controller); });
    if (is_empty && place->class_number == ObjectClass::paid_card_place) {
        ap::return_beans(card_place_price);
    }
}

GUEST_FUNCTION(sub_000CEC60, cutscene_select_by_name);
void cutscene_select_by_name(Ptr<char> name) {
    if (app::multiworld_is_enabled()) {
        const std::string cutscene = lower_case(key_text(name)), key = check_key("cutscene", cutscene);
        std::fprintf(stderr, "[AP] cutscene %s (level %u)%s\n", cutscene.c_str(), level_number(),
                     ap::is_known(key) ? ": a check" : "");
        // Reported even if the catalog does not know the key; the lookup above only changes the
        // message. The cutscene is then selected in either case.
        ap::report_check(key);
    }
    cutscene_select_by_name_unhooked(name);
}

}  // namespace title
