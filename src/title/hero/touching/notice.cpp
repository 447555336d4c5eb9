// Shows the text and plays the spoken line for what the hero picks up.
#include "title/hero/touching/notice.h"

#include <algorithm>
#include <cstring>
#include <string>

#include "title/actors/actor_record.h"
#include "title/hero/controller.h"
#include "title/hero/touching/pickup.h"
#include "title/hud/caption_line.h"
#include "title/objects/named_objects.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"
#include "title/text/game_text.h"

namespace title {

constexpr Array<char[32], 7> notice_keys{0x3389B0};    // copies, in the order below
constexpr Array<Ptr<char>, 7> notice_texts{0x337F84};  // in the player's language, in the order of notice_keys
constexpr Ptr<b8> notice_texts_are_loaded{0x33E131};

GUEST_FUNCTION(sub_0007D2F0, hero_notice_texts_load);
void hero_notice_texts_load() {
    constexpr Ptr<char> keys[] = {Text{0x2058B8, "notice 1"}, Text{0x2058A0, "notice 2"}, Text{0x205888, "notice 3"},
                                  Text{0x205870, "notice 4"}, Text{0x205858, "notice 5"}, Text{0x205840, "notice 6"},
                                  Text{0x205828, "notice 7"}};
    for (u32 i = 0; i < std::size(keys); ++i) {
        char(&copy)[32] = notice_keys[i];
        const std::size_t length = std::min(std::strlen(keys[i].get()), sizeof(copy) - 1);
        std::copy_n(keys[i].get(), length, copy);
        copy[length] = 0;
        notice_texts[i] = game_text_find(keys[i]);
    }
    *notice_texts_are_loaded = true;
}

static std::string shown_text;  // about what he has found last

GUEST_RETURNING(sub_00091660, hero_notice_arm, 0);
void hero_notice_arm(Ptr<HeroController> controller) {
    shown_text = caption_text.get();
    controller->notice_is_pending = true;
    controller->notice_time = 0;
    controller->notice_serial = *speech_count;
}

void hero_notice_outlast_speech(HeroController& controller) {
    if (controller.notice_is_pending && shown_text == caption_text.get()) {
        controller.notice_serial = *speech_count;
    }
}

GUEST_FUNCTION(sub_00091690, hero_notice_update);
void hero_notice_update(Ptr<HeroController> controller) {
    constexpr f32 shortest_time = 2;  // seconds for which a text stays

    if (!controller->notice_is_pending) {
        return;
    }
    if (controller->notice_serial != *speech_count) {
        controller->notice_is_pending = false;  // a newer notice has taken over
        return;
    }
    controller->notice_time += *frame_duration;
    if (!speech_is_active() && controller->notice_time > shortest_time) {
        caption_line_clear();
        controller->notice_is_pending = false;
    }
}

namespace {

/// Index in notice_keys and notice_texts.
enum Notice : u32 { challenge_item, item_18, item_19, item_30, item_31, card_pack, card };

struct NoticeOfName {
    Ptr<char> name;
    Notice notice;
};

constexpr Text follower_name{0x206014, "item 31"};
constexpr Text throwable_name{0x205FE8, "item 30"};
constexpr Text throwable_second_name{0x205FD0, "item 30 b"};

constexpr NoticeOfName notices[] = {
    {Text{0x206078, "item 18"}, item_18},
    {item_18_prize_name, item_18},
    {Text{0x206044, "item 19"}, item_19},
    {item_19_prize_name, item_19},
    {follower_name, item_31},
    {follower_prize_name, item_31},
    {throwable_name, item_30},
    {throwable_second_name, item_30},
    {throwable_prize_name, item_30},
    {card_name, card},
    {card_prize_name, card},
    {Text{0x205F88, "card pack"}, card_pack},
    {card_pack_prize_name, card_pack},
    {challenge_item_name, challenge_item},
};

/// The first challenge item that the player finds in the level after the first one has a notice of its own.
bool is_first_challenge_item() {
    return player_progress->level == 9 && player_progress->return_level == 8 && player_progress->challenge_count == 0;
}

void show(Ptr<ActorRecord> hero, Notice notice) {
    if (notice == challenge_item && is_first_challenge_item()) {
        // notice for the first challenge item of the first day
        constexpr Text first_challenge_key{0x205F40, "first challenge"};
        speech_speak(hero, first_challenge_key);
        caption_line_show(game_text_find(first_challenge_key));
    } else {
        speech_speak(hero, (notice_keys + notice).as<char>());
        caption_line_show(notice_texts[notice]);
    }
}

}  // namespace

GUEST_FUNCTION(sub_00091720, hero_notice_show_pickup);
void hero_notice_show_pickup(Ptr<ActorRecord> hero, Ptr<NamedObject> object) {
    for (const NoticeOfName& entry : notices) {
        if (text_equals(object->definition->file_name, entry.name)) {
            show(hero, entry.notice);
            hero_notice_arm(hero->controller.as<HeroController>());
            return;
        }
    }
}

}  // namespace title
