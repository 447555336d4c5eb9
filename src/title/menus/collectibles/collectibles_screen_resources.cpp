// Pictures that only one page shows are known from the start of a level, and loaded while it shows. The others are
// loaded at once.
//
// The game loads them by its own code: what does so here is for other titles.
#include "title/menus/collectibles/collectibles_screen_resources.h"

#include <string>
#include <vector>

#include "guest/substitute.h"
#include "title/drawing/texture_record.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/bean_counter.h"
#include "title/hud/caption_panel.h"
#include "title/hud/held_picture.h"
#include "title/hud/run_counter.h"
#include "title/menus/collectibles/card_album.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/collectibles_screen_opening.h"
#include "title/menus/collectibles/held_item_page.h"
#include "title/menus/collectibles/map_placement.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_state.h"
#include "title/progress/collectible_texts.h"
#include "title/progress/progress_block.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_voice.h"
#include "title/text/picture_table.h"
#include "title/text/platform_text.h"
#include "title/text/string_table.h"

namespace title {

namespace {

// Fills and empties the tables of pictures, names and sounds that the collectibles pages draw and
// play from. load_all resets the state of the screen, then acquires the idle pictures, the page
// pictures, the sounds and the inventory entries; collectibles_screen_resources_release leaves the
// screen and gives these back. Both walk the list that idle_pictures builds, so a picture added
// there is acquired and released without further changes. The tables lie at fixed places in guest
// memory, where a null file pointer stands for not loaded.
constexpr u32 inventory_entry_count = inventory_entry_pictures.size();

// Holds the place of the file pointer, not the pointer itself, so that loading and releasing can
// both write through it. A null name makes load_all store null in that place.
struct IdlePicture {
    Ptr<char> name;
    Ptr<Ptr<ResourceRecord>> file;
};

// The number of the entry is the index, so 1 to 6 are read here and place 0 is not. With pointers
// of four bytes, seven names take 0x1C bytes, so this table begins where
// finished_entry_picture_names ends.
constexpr Array<const Ptr<char>, 7> tracked_entry_picture_names{0x211B3C};   // of tracked_entry_pictures
constexpr Array<const Ptr<char>, 7> finished_entry_picture_names{0x211B20};  // of finished_entry_pictures

/// The pictures that are loaded while their page shows.
std::vector<IdlePicture> idle_pictures() {
    constexpr u32 tracked_entry_count = 6;
    std::vector<IdlePicture> pictures{
        {notice_picture_name, notice_picture},
        {Text{0x2017BC, "marker.tga"}, map_marker_picture},
        {Text{0x20179C, "card back.tga"}, unknown_card_picture},
        {Text{0x20178C, "card gap.tga"}, missing_card_thumbnail},
        {Text{0x201778, "small card.tga"}, owned_card_thumbnail},
        {Text{0x201764, "card back.tga"}, fourth_album_picture},
        {Text{0x20174C, "ui\\barred.tga"}, dimmed_flight_picture},
    };
    // Must take its argument by reference: the address of the picture field is kept in the list,
    // and that of a copy would be dead after the call.
    const auto add = [&](CollectiblePicture& picture) {
        pictures.push_back({picture.name, Ptr<Ptr<ResourceRecord>>::of(picture.picture)});
    };
    std::ranges::for_each(grid_pictures, add);
    std::ranges::for_each(entry_pictures, add);
    // The table carries no count. It ends at the first entry with a null name, so a new map has to
    // go before that one.
    for (Ptr<CollectiblePicture> map = map_pictures; map->name; ++map) {
        add(*map);
    }
    // Ends in the same way, but at an entry without a key, not without a name.
    for (Ptr<PictureEntry> item = item_pictures; item->key; ++item) {
        pictures.push_back({item->name, Ptr<Ptr<ResourceRecord>>::of(item->picture)});
    }
    for (u32 id = 1; id <= tracked_entry_count; ++id) {
        pictures.push_back({tracked_entry_picture_names[id], tracked_entry_pictures + id});
        pictures.push_back({finished_entry_picture_names[id], finished_entry_pictures + id});
    }
    // Runs over the 12 places of bean_pictures, so bean_bag_picture_names needs a name for each of
    // them, in the same order.
    for (int i = 0; i < bean_pictures.size(); ++i) {
        pictures.push_back({bean_bag_picture_names[i], bean_pictures + i});
    }
    return pictures;
}

void release(FetchedPicture& picture) {
    held_picture_release(Ptr<Ptr<ResourceRecord>>::of(picture.file), Ptr<Ptr<TextureRecord>>::of(picture.texture));
}

// The material holds the texture too but is not touched here, so the picture must not be drawn
// again before load has filled it anew.
void release(PagePicture& picture) {
    held_picture_release(Ptr<Ptr<ResourceRecord>>::of(picture.file), Ptr<Ptr<TextureRecord>>::of(picture.texture));
}

void release(ScreenSound& sound) {
    // The voice was created from the sample in the file, so it goes before the file does.
    sound_voice_destroy(sound.voice);
    sound.voice = nullptr;
    held_file_release(Ptr<Ptr<ResourceRecord>>::of(sound.file));
}

/// A level can end while the screen is open.
void leave_screen() {
    // In the states entry and finished there is no page to close. In any other state the page may
    // still hold things that only closing gives back.
    if (*collectibles_state != CollectiblesState::entry && *collectibles_state != CollectiblesState::finished) {
        collectibles_screen_close();
    }
    // From here on the steps run in any state, after a close as well as without one.
    card_trade_undo();
    *album_mode = 0;
    presentation_scene_release();
}

}  // namespace

// Leaving the screen comes first, so that closing the page and taking down the presentation happen
// while the shared pictures still exist.
GUEST_FUNCTION(sub_0003BCC0, collectibles_screen_resources_release);
void collectibles_screen_resources_release() {
    leave_screen();
    held_file_release(collectibles_sparkle_picture);
    for (const IdlePicture& picture : idle_pictures()) {
        // Pairs with resource_acquire_idle in load_all; the pictures below were loaded in other
        // ways and need other calls. The place is set to null afterwards, so that it reads as not
        // loaded.
        resource_release_idle(*picture.file);
        *picture.file = nullptr;
    }
    resource_release(*card_picture);
    *card_picture = nullptr;

    // The array is passed by value, but it stands for a place in guest memory, so the loop still
    // changes the real entries. The type of the element picks the overload of release.
    const auto release_all = [](auto pictures) {
        for (auto& picture : pictures) {
            release(picture);
        }
    };
    release_all(page_turn_pictures);
    release_all(slot_pictures);
    release_all(icon_pictures);
    release_all(collectibles_sounds);
    // File and texture of these entries lie in two parallel arrays, not in one struct, so none of
    // the overloads of release fits.
    for (u32 i = 0; i < inventory_entry_count; ++i) {
        held_picture_release(inventory_entry_pictures + i, inventory_entry_textures + i);
    }
}

// ---- Loading, for titles without the game's own code, which alone knows the name of each file ----

namespace {

// Treats the part of PagePicture from byte 48 on as a FrontendPicture. The fields file, texture
// and material therefore have to keep the order and layout of that type; file_name is not written.
void load(PagePicture& picture, Ptr<char> name) {
    frontend_picture_load(Ptr<Ptr<ResourceRecord>>::of(picture.file).as<FrontendPicture>(), name);
}

void load_pictures() {
    constexpr Array<const u32, 4> page_picture_set_entries{0x41CFC};  // by platform
    // The order is that of PageTurnPicture: both buttons, then both arrows, previous before next.
    // The button names depend on the platform, so this list cannot be constexpr as the others are.
    const Ptr<char> page_turn_names[] = {platform_text_choose(left_button_names, page_picture_set_entries),
                                         platform_text_choose(right_button_names, page_picture_set_entries),
                                         left_arrow_name, right_arrow_name};
    // In the order of SlotPicture, so the third name, at index 2, becomes cursor_frame.
    constexpr Ptr<char> slot_names[] = {Text{0x201720, "hud\\slot.tga"}, Text{0x201708, "hud\\slot.tga"},
                                        Text{0x2016F0, "hud\\cursor.tga"}, Text{0x2016D8, "hud\\corner.tga"}};
    // Which icon and which sound has which of these names is not known.
    constexpr Ptr<char> icon_names[] = {Text{0x2016C0, "hud\\task.tga"},   run_counter_picture_name,
                                        Text{0x201680, "hud\\emblem.tga"}, Text{0x2016A4, "hud\\done.tga"},
                                        Text{0x201668, "hud\\chest.tga"},  Text{0x20164C, "hud\\pad.tga"}};
    // One loop serves both tables because each has four places. If one of them grows, they need
    // separate loops.
    for (int i = 0; i < slot_pictures.size(); ++i) {
        load(page_turn_pictures[i], page_turn_names[i]);
        load(slot_pictures[i], slot_names[i]);
    }
    for (int i = 0; i < icon_pictures.size(); ++i) {
        // Icons have no material of their own, only file and texture, so they are loaded by
        // another call than the page pictures.
        held_picture_load(icon_names[i], Ptr<Ptr<ResourceRecord>>::of(icon_pictures[i].file),
                          Ptr<Ptr<TextureRecord>>::of(icon_pictures[i].texture));
    }
}

void load_sounds() {
    // In the order of CollectiblesSound; the null stands at index 2, which is unused there.
    constexpr Ptr<char> names[] = {
        Text{0x1FB184, "menus\\move.wav"}, Text{0x1FB144, "menus\\back.wav"},    nullptr,
        Text{0x201624, "menus\\move.wav"}, Text{0x201604, "menus\\confirm.wav"}, Text{0x2015E0, "menus\\confirm.wav"},
        Text{0x2015B8, "menus\\back.wav"}};
    for (int i = 0; i < collectibles_sounds.size(); ++i) {
        ScreenSound& sound = collectibles_sounds[i];
        sound.file = names[i] ? resource_acquire(names[i]) : nullptr;
        const Ptr<SoundSample> sample = resource_fetch(sound.file).as<SoundSample>();
        // Without a sample the voice becomes null, which collectibles_sound_play takes as nothing
        // to play.
        sound.voice = sample ? sound_voice_create_2d(sample, 0) : nullptr;
        if (sound.voice) {
            sound_voice_set_group(sound.voice, *effect_sounds);
        }
    }
}

constexpr Array<Ptr<char>, 16> inventory_entry_names_copy{0x3306A8};  // of entries 1 to 16; nobody reads it

// Entries count from 0 here, so 0 is inventory entry 1. The name is looked up even if the picture
// does not exist; a missing file only skips the loading of the picture.
void load_entry(u32 entry, Ptr<char> picture, Ptr<char> key) {
    inventory_entry_names[entry] = inventory_entry_names_copy[entry] = string_table_find_text(key);
    if (file_path_exists(picture)) {
        held_picture_load(picture, inventory_entry_pictures + entry, inventory_entry_textures + entry);
    }
}

/// Only the names of the first entry have a known place in the image. Entry 3 has the text "inventory_3" and the
/// picture "inventory3.tga". Few titles have all of them.
void load_inventory() {
    load_entry(0, Text{0x201594, "entry1.tex"}, Text{0x201578, "entry 1"});
    for (u32 entry = 1; entry < inventory_entry_count; ++entry) {
        // The names count from 1 and the places from 0: place 1 gives "inventory_2" and
        // "hud\\inventory2.tga".
        const std::string number = std::to_string(entry + 1);
        load_entry(entry, GuestText("hud\\inventory" + number + ".tga"), GuestText("inventory_" + number));
    }
}

void load_all() {
    constexpr s16 cards = 3, progress_book = 5, task_book = 16;
    *collectibles_state = CollectiblesState::entry;
    *held_item_cursor = 0;
    *presentation_names = nullptr;
    *opens_on_task_page = false;
    *collectibles_text_scale = 1;
    *map_picture = nullptr;
    collectibles_screen_reset_sparkles();
    {
        // The folder lasts only for this block. The pictures loaded further down have names with a
        // folder of their own, such as "hud\\slot.tga".
        const FileFolder folder(hud_picture_folder);
        for (const IdlePicture& picture : idle_pictures()) {
            *picture.file = picture.name ? resource_acquire_idle(picture.name) : nullptr;
        }
    }
    collectible_texts_load();
    // These three entries are given to the player at each load, whatever he has found so far.
    for (const s16 entry : {cards, task_book, progress_book}) {
        progress_block_add_inventory_entry(entry);
    }
    load_pictures();
    load_sounds();
    load_inventory();
}

}  // namespace
// Ties load_all to the address that collectibles_screen_resources_load calls.
GUEST_SUBSTITUTE(sub_000410F0, load_all);

}  // namespace title
