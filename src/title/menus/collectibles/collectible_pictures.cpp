// The files of all pictures are known from the start of a level. A page demands those that it shows, and drops them
// when the player leaves it.
#include "title/menus/collectibles/collectible_pictures.h"

#include <algorithm>
#include <cstdio>
#include <string>

#include "guest/format.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/held_picture.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/system/player_progress.h"
#include "title/text/picture_table.h"

namespace title {

// Holds pictures for the pages of the collectibles screen by pairing resource demands with drops.
// The item pictures are counted in their table, so several users can overlap, while the card and
// the marked entry each have one slot whose picture is swapped. The routines that end a page also
// write collectibles_state, so a caller that wants another state must set it afterwards.
static void drop(Ptr<ResourceRecord> picture) {
    resource_drop_demand_later(picture);
}

// ---- Items ----

constexpr u32 item_picture_count = 6;

void collectible_picture_demand_items() {
    for (PictureEntry& entry : item_pictures.first(item_picture_count)) {
        // The count is tested before it rises: two users take it from 0 to 1 and then to 2, and
        // only the first demands the picture.
        if (entry.fetch_count++ == 0) {
            resource_demand(entry.picture);
        }
    }
}

void collectible_picture_drop_items() {
    for (PictureEntry& entry : item_pictures.first(item_picture_count)) {
        // Two users bring the count from 2 to 1 to 0, and the picture goes at 0. A call without an
        // earlier demand would take the count past 0, and the next demand would then ask for
        // nothing.
        if (--entry.fetch_count == 0) {
            drop(entry.picture);
        }
    }
}

GUEST_FUNCTION(sub_00033BD0, collectible_picture_end_item_detail);
void collectible_picture_end_item_detail() {
    collectible_picture_drop_items();
    *collectibles_state = CollectiblesState::inventory;
}

// The state is chosen while presentation_is_busy still has its value; clearing the flag first
// would always lead back to the saved state.
GUEST_FUNCTION(sub_00033C00, collectible_picture_end_row);
void collectible_picture_end_row() {
    collectible_picture_drop_items();
    *collectibles_state = *presentation_is_busy ? CollectiblesState::held_items : *saved_collectibles_state;
    *presentation_is_busy = false;
}

GUEST_FUNCTION(sub_000343C0, collectible_picture_end_status_page);
void collectible_picture_end_status_page() {
    constexpr u32 own_picture = 32;
    collectible_picture_drop_items();
    // Picture 32 is not among the six counted ones, so this single drop stands for the page's own
    // demand.
    drop(picture_table_find(own_picture));
    *collectibles_state = CollectiblesState::inventory;
}

GUEST_FUNCTION(sub_00033A90, collectible_picture_reload_used_item);
void collectible_picture_reload_used_item(u32 item) {
    constexpr struct {
        u32 item, place;  // in the inventory's pictures
        Ptr<char> name;
    } used_items[] = {{35, 6, Text{0x200560, "used item 35.tga"}}, {48, 13, Text{0x20057C, "used item 48.tga"}}};
    // Pictures and textures share the index: item 35 uses index 6 of both arrays, item 48 index
    // 13.
    for (const auto& used : used_items) {
        if (used.item == item) {
            const auto picture = inventory_entry_pictures + used.place;
            const auto texture = inventory_entry_textures + used.place;
            // The old pair is released first because the load is given the same two slots.
            held_picture_release(picture, texture);
            held_picture_load(used.name, picture, texture);
        }
    }
}

// ---- Cards ----

static u32 write_card_line(Ptr<char> buffer, Ptr<char> format, s16 card_index) {
    // The caller's buffer must have room for 256 bytes. Longer text is cut to 255 characters and a
    // zero, but the result is still the uncut length.
    constexpr std::size_t buffer_size = 256;
    // The finished text passes through %s so that a percent sign in it is not read as a format
    // again. Index 4 is written as card number 5.
    return static_cast<u32>(
        std::snprintf(buffer.get(), buffer_size, "%s", format_message(format, {card_index + 1}).c_str()));
}

GUEST_FUNCTION(sub_00033B20, card_label_format_first);
u32 card_label_format_first(Ptr<char> buffer, s16 card_index) {
    constexpr Text first_card_line_format{0x20059C,
                                          "card %d first line"};  // key of a spoken line, with the card number
    return write_card_line(buffer, first_card_line_format, card_index);
}

GUEST_FUNCTION(sub_00033B40, card_label_format_second);
u32 card_label_format_second(Ptr<char> buffer, s16 card_index) {
    return write_card_line(buffer, Text{0x2005B8, "card %d second line"}, card_index);
}

constexpr Array<const Ptr<char>, 101> card_picture_names{0x211B58};  // by card index

GUEST_FUNCTION(sub_000340F0, collectible_picture_show_card);
void collectible_picture_show_card(s16 card_index) {
    constexpr s16 card_count = std::size(ProgressBlock{}.card_counts);
    // The check comes before the release, so a bad index leaves the present picture in its slot.
    if (card_index < 0 || card_index >= card_count) {
        return;
    }
    resource_release(*card_picture);
    const GuestText name(format_message(Text{0x2005DC, "%s.tga"}, {card_picture_names[card_index]}));
    *card_picture = resource_acquire(name, true);
}

// ---- Marked entries ----

GUEST_FUNCTION(sub_000368F0, collectible_picture_show_entry);
void collectible_picture_show_entry(u32 entry) {
    constexpr u32 unknown_entry = 13;
    if (entry >= std::size(player_progress->marked_entries)) {
        return;
    }
    const Ptr<ResourceRecord> picture =
        entry_pictures[player_progress->marked_entries[entry] ? entry : unknown_entry].picture;
    // Two unmarked entries both lead to picture 13, so moving between them changes nothing. Any
    // real change drops one demand and makes one, which keeps a single demand behind
    // entry_picture.
    if (picture != *entry_picture) {
        drop(*entry_picture);
        resource_demand(picture);
        *entry_picture = picture;
    }
}

// The slot is cleared so that the next collectible_picture_show_entry sees a difference and
// demands its picture, even if it is the same one.
GUEST_FUNCTION(sub_00036700, collectible_picture_end_marked);
void collectible_picture_end_marked() {
    drop(*entry_picture);
    *entry_picture = nullptr;
    *collectibles_state = CollectiblesState::inventory;
}

// ---- Tracked entries and the map ----

/// Passes the pictures that show how far the player has got with each tracked entry, and the one behind their notices.
template <class Use>
static void for_tracked_pictures(const Use& use) {
    constexpr s16 begun = 1;
    // The loop runs over ids and not over the list, so an id that is listed twice is still passed
    // once. Id 0 is skipped. As the state picks the picture, requesting and dropping must see the
    // same ids and states, or the drops would miss what was demanded.
    for (s16 id = 1; id < std::ssize(player_progress->tracked_states); ++id) {
        if (std::ranges::count(player_progress->tracked_ids, id)) {
            use(player_progress->tracked_states[id] == begun ? tracked_entry_pictures[id]
                                                             : finished_entry_pictures[id]);
        }
    }
    use(*notice_picture);
}

GUEST_FUNCTION(sub_000367D0, collectible_picture_request_tracked);
void collectible_picture_request_tracked() {
    for_tracked_pictures([](Ptr<ResourceRecord> picture) { resource_demand(picture); });
}

GUEST_FUNCTION(sub_00036840, collectible_picture_drop_tracked);
void collectible_picture_drop_tracked() {
    for_tracked_pictures(drop);
}

GUEST_FUNCTION(sub_000365D0, collectible_picture_drop_map);
void collectible_picture_drop_map() {
    // The slots keep their pointers, so this may run only once for each time the pictures were
    // requested.
    for (const Ptr<ResourceRecord> picture : {*map_picture, *notice_picture, *map_marker_picture}) {
        drop(picture);
    }
}

}  // namespace title
