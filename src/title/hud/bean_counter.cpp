// How many beans the player has, and which kind he has just found.
#include "title/hud/bean_counter.h"

#include <algorithm>
#include <cstring>

#include "title/drawing/texture_record.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/caption_line.h"
#include "title/hud/held_picture.h"
#include "title/hud/hud_count.h"
#include "title/maths/random_numbers.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/system/player_progress.h"
#include "title/text/game_text.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

constexpr u32 kind_count = 17;
constexpr u32 name_size = 32;

static void hide() {
    if (*shown_bean_bag_picture) {
        resource_drop_demand_later(*shown_bean_bag_picture);
        *shown_bean_bag_picture = nullptr;
    }
}

constexpr Array<Ptr<char>, 17> bean_captions{0x31F2FC};

/// Of the first kind of bean; those of the 16 others lie before them, one below the other.
constexpr Text first_bean_name{0x1FA8CC, "bean 1"};
constexpr Text first_bean_caption_key{0x1FA9EC, "bean caption 1"};  // at most 15 characters

GUEST_FUNCTION(sub_000111A0, bean_counter_load);
void bean_counter_load() {
    constexpr int key_spacing = 16;  // the image has the first kind's key last
    *bean_counter_time = 0;
    *bean_kind = 0;
    for (u32 kind = 0; kind < kind_count; ++kind) {
        bean_captions[kind] = game_text_find(first_bean_caption_key - kind * key_spacing);
    }
    bean_counter_load_names();

    const FileFolder folder(hud_picture_folder);
    for (int i = 0; i < bean_bag_pictures.size(); ++i) {
        bean_bag_pictures[i] = resource_acquire_idle(bean_bag_picture_names[i]);
    }
    *shown_bean_bag_picture = nullptr;
}

constexpr Ptr<b8> bean_names_are_filled{0x31F560};

GUEST_FUNCTION(sub_00011000, bean_counter_load_names);
void bean_counter_load_names() {
    constexpr int name_spacing = 20;  // the image has the first kind's name last
    for (u32 kind = 0; kind < kind_count; ++kind) {
        std::strcpy((bean_names + kind * name_size).get(), (first_bean_name - kind * name_spacing).get());
    }
    *bean_names_are_filled = true;
}

GUEST_FUNCTION(sub_00011400, bean_counter_release);
void bean_counter_release() {
    hide();
    for (Ptr<ResourceRecord>& picture : bean_bag_pictures) {
        resource_release_idle(picture);
        picture = nullptr;
    }
}

GUEST_FUNCTION(sub_00011310, bean_counter_picture_index);
u32 bean_counter_picture_index() {
    const bool has_big_bag = item_is_owned(Item::bean_bag);
    const s32 empty = has_big_bag ? 6 : 0, beans_of_a_picture = has_big_bag ? 30 : 10;
    const s32 beans = player_progress->bean_count;
    return static_cast<u32>(beans > 0 ? empty + std::min(beans / beans_of_a_picture + 1, 5) : empty);
}

static u32 random_kind() {
    return random_u32() % kind_count + 1;
}

GUEST_FUNCTION(sub_00011390, bean_counter_refresh);
void bean_counter_refresh(bool pick_kind) {
    constexpr f32 display_time = 2;
    if (const Ptr<ResourceRecord> picture = bean_bag_pictures[bean_counter_picture_index()];
        picture != *shown_bean_bag_picture) {
        hide();
        resource_demand(picture);
        *shown_bean_bag_picture = picture;
    }
    *bean_counter_time = display_time;
    *bean_kind = pick_kind ? random_kind() : 0;
}

GUEST_FUNCTION(sub_000116B0, bean_counter_kind_name);
Ptr<char> bean_counter_kind_name() {
    if (!*bean_kind) {
        *bean_kind = random_kind();
    }
    return bean_names + (*bean_kind - 1) * name_size;
}

GUEST_FUNCTION(sub_00011420, bean_counter_draw);
void bean_counter_draw() {
    hud_count_pass_time(*bean_counter_time, *shown_bean_bag_picture);
    if (*bean_counter_time == 0) {
        return hide();
    }
    const ResourceUse<TextureRecord> bag(*shown_bean_bag_picture);
    if (*caption_text || !bag) {
        return;
    }
    hud_count_draw(bag, 128, player_progress->bean_count, hud_count_opacity(*bean_counter_time));
    if (*bean_kind) {
        text_set_pen(320, 440);
        text_layout_draw_formatted(bean_captions[*bean_kind - 1]);
    }
}

}  // namespace title
