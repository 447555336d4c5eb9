// What is said before and after the exchange of cards.
#include "title/characters/bystanders/card_screen_lines.h"

#include <cstring>

#include "title/actors/actor_record.h"
#include "title/characters/bystanders/card_screen_character.h"
#include "title/hero/controller.h"
#include "title/hud/caption_line.h"
#include "title/maths/random_numbers.h"
#include "title/sound/speech.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"
#include "title/text/game_text.h"

namespace title {

namespace {

/// Four lines that mean the same, with the number of their first key.
struct Group {
    Ptr<char[32]> voices;
    Ptr<Ptr<char>> captions;
    u32 first_key;
};

constexpr Array<char[32], 4> refusal_voices{0x33EB40};  // keys of the spoken lines
constexpr Array<Ptr<char>, 4> refusal_captions{0x33EC84};
constexpr Array<char[32], 4> greeting_voices{0x33EC00};  // keys of the spoken lines
constexpr Array<Ptr<char>, 4> greeting_captions{0x33ED18};
constexpr Array<char[32], 4> exchange_voices{0x33EC98};  // keys of the spoken lines
constexpr Array<Ptr<char>, 4> exchange_captions{0x33EBDC};

constexpr u32 group_size = 4;
constexpr Group refusals{refusal_voices, refusal_captions, 12};
constexpr Group greetings{greeting_voices, greeting_captions, 16};
constexpr Group exchanges{exchange_voices, exchange_captions, 20};

constexpr Array<const char[20], 24> card_line_keys{0x2070E4};  // last line first

Ptr<char> key(u32 number) {
    return Ptr<char>{(card_line_keys + (card_line_keys.size() - 1 - number)).address};
}

constexpr Ptr<u32> last_card_line{0x33ED28};  // number of the last line in its group

/// Shows a line, and speaks it unless somebody speaks already. True when it is spoken.
bool speak(const Group& group, Ptr<ActorRecord> speaker, u32 line) {
    *last_card_line = line;
    caption_line_show(group.captions[line]);
    const bool is_spoken = !speech_is_active();
    if (is_spoken) {
        speech_speak(speaker, Ptr<char>::of(group.voices[line][0]));
    }
    card_screen_line_watch_start();
    return is_spoken;
}

/// One of the two lines of each group that fit the character.
u32 choose_line(const CardScreenBlock& block) {
    return (random_u32() & 1) + (block.has_second_voice ? 0 : 2);
}

}  // namespace

constexpr Ptr<b8> card_voices_are_loaded{0x33ED2C};  // nothing reads it

GUEST_FUNCTION(sub_000B7A00, card_screen_line_load_keys);
void card_screen_line_load_keys() {
    for (const Group& group : {refusals, greetings, exchanges}) {
        for (u32 line = 0; line < group_size; ++line) {
            auto& voice = group.voices[line];
            std::strncpy(voice, key(group.first_key + line).get(), sizeof(voice) - 1);
        }
    }
    *card_voices_are_loaded = true;
}

constexpr Array<Ptr<char>, 7> unread_card_texts{0x33EBC0};  // nothing reads them

void card_screen_line_load_texts() {
    for (int i = 0; i < card_remarks.size(); ++i) {
        card_remarks[i] = game_text_find(key(i));
    }
    for (int i = 0; i < unread_card_texts.size(); ++i) {
        unread_card_texts[i] = game_text_find(key(card_remarks.size() + i));
    }
    for (const Group& group : {refusals, greetings, exchanges}) {
        for (u32 line = 0; line < group_size; ++line) {
            group.captions[line] = game_text_find(key(group.first_key + line));
        }
    }
    *card_watch_state = CardWatch::idle;
}

GUEST_FUNCTION(sub_000B7E20, card_screen_line_pick_remark);
Ptr<char> card_screen_line_pick_remark() {
    const Ptr<char> remark = card_remarks[static_cast<s32>(random_f32() * card_remarks.size())];
    return remark ? remark : empty_text;
}

GUEST_FUNCTION(sub_000B7EF0, card_screen_line_greet);
void card_screen_line_greet(Ptr<ActorRecord> character, Ptr<CardScreenBlock> block) {
    speak(greetings, character, choose_line(*block));
}

void card_screen_line_refuse(Ptr<ActorRecord> character, Ptr<CardScreenBlock> block) {
    speak(refusals, character, choose_line(*block));
}

GUEST_FUNCTION(sub_000B7F60, card_screen_line_exchange);
void card_screen_line_exchange(Ptr<ActorRecord> hero) {
    constexpr Number notice_time{0x1FABC8, 0.01};
    const auto line = static_cast<u32>(random_f32() * group_size);
    const auto controller = hero_controller_get();
    if (speak(exchanges, hero, line) && controller) {
        controller->notice_time = notice_time;
    }
}

GUEST_FUNCTION(sub_000B7E80, card_screen_line_watch_start);
void card_screen_line_watch_start() {
    *card_watch_state = CardWatch::speaking;
    *card_line_time = 0;
}

GUEST_FUNCTION(sub_000B7EA0, card_screen_line_watch_update);
void card_screen_line_watch_update() {
    if (*card_watch_state == CardWatch::speaking && !speech_is_active()) {
        caption_line_clear();
        *card_watch_state = CardWatch::idle;
    }
}

void card_screen_line_follow() {
    constexpr u32 patience = 2;  // ticks; who is awake opens the album in the first one
    static u32 silent_ticks = 0;
    const bool waits = *card_watch_state == CardWatch::opening_screen && !speech_is_active();
    silent_ticks = waits ? silent_ticks + 1 : 0;
    if (silent_ticks > patience) {
        *card_watch_state = CardWatch::speaking;
    }
    card_screen_line_watch_update();
}

GUEST_FUNCTION(sub_000B7ED0, card_screen_line_timer_advance);
void card_screen_line_timer_advance() {
    *card_line_time = static_cast<f32>(*card_line_time + *frame_duration);
}

}  // namespace title
