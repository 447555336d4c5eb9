// The running game's record and a slot's are alike, so that a save is a copy.
#include "title/progress/save_record.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <string>
#include <utility>

#include "guest/format.h"
#include "title/drawing/render_transform.h"
#include "title/hero/hurt/health.h"
#include "title/hud/inventory_counters.h"
#include "title/menus/collectibles/card_album.h"
#include "title/progress/spell_button_content.h"
#include "title/sound/sound_voice.h"
#include "title/system/player_progress.h"
#include "title/system/system_status.h"
#include "title/text/game_text.h"

namespace title {

namespace {

// Keeps the last two digits and pads with a zero: 7 gives "07", and 123 gives "23".
std::string two_digits(u32 number) {
    return {static_cast<char>('0' + number / 10 % 10), static_cast<char>('0' + number % 10)};
}

std::string format_time(const DateTime& now) {
    constexpr Text time_format{0x1FBE20, "%s:%s:%s"};  // for hours, minutes and seconds as texts
    // The message takes texts because the zeros come from two_digits; 9:05:03 is written as
    // 09:05:03.
    const GuestText hours(two_digits(now.hours)), minutes(two_digits(now.minutes)), seconds(two_digits(now.seconds));
    return format_message(time_format, {Ptr<char>{hours}, Ptr<char>{minutes}, Ptr<char>{seconds}});
}

/// The parts of a date stand in another order in each language.
std::string format_date(const DateTime& now) {
    constexpr Text date_format{0x1FBE14, "%d/%d/%d"};  // for day, month and year in the order of the language
    const u32 year = now.year, month = now.month, day = now.day;
    // 31 December 2004 becomes 12/31/2004 in language 0, 2004/12/31 in languages 13 to 16 and
    // 31/12/2004 in the rest.
    switch (game_text_get_language()) {
        case 0:
            return format_message(date_format, {month, day, year});
        case 13:
        case 14:
        case 15:
        case 16:
            return format_message(date_format, {year, month, day});
        default:
            return format_message(date_format, {day, month, year});
    }
}

// The size is deduced from the array, so a longer value is cut to fit and still ends in a zero: a
// 32-byte field takes at most 31 characters.
template <std::size_t size>
void set_text(char (&text)[size], const std::string& value) {
    std::snprintf(text, size, "%s", value.c_str());
}

/// Full for what is no volume.
f32 volume_of(f32 saved) {
    // Both 0 and 1 count as volumes. A NaN fails the comparisons and so gives 1, as -0.5 or 1.5
    // does.
    return saved >= 0 && saved <= 1 ? saved : 1;
}

/// The language stays as it is.
void apply_options(const PlayerOptions& saved) {
    // Must be read before the assignment below, which overwrites the whole structure.
    const u32 language = player_options->language;
    *player_options = saved;
    player_options->language = language;
    for (b8 PlayerOptions::*option : {&PlayerOptions::first_switch, &PlayerOptions::camera_stick_is_plain,
                                      &PlayerOptions::has_vibration, &PlayerOptions::has_subtitles}) {
        (*player_options).*option = bool{saved.*option};  // 1, whatever number says so in the file
    }
    for (const auto& [level, group] :
         {std::pair(&PlayerOptions::music_level, music_sounds), std::pair(&PlayerOptions::effects_level, effect_sounds),
          std::pair(&PlayerOptions::speech_level, speech_sounds)}) {
        // A reference, so the corrected level also stays in the player's options and goes into the
        // next snapshot.
        f32& volume = (*player_options).*level;
        volume = volume_of(volume);
        sound_group_set_volume(*group, volume);
    }
    // Comes after the loop, when the music level has already been brought into range.
    sound_movie_set_volume(player_options->music_level);
}

}  // namespace

std::string save_record_date(const SaveRecord& game) {
    // Stops at the end of the array, since a field read from a file may lack its closing zero.
    const auto read = [](const auto& text) { return std::string(text, strnlen(text, std::size(text))); };
    return read(game.date_text) + "  " + read(game.time_text);
}

std::string save_record_share(const SaveRecord& game) {
    // A score of 0.456 is shown as 45%, because the cast drops the fraction. Negative scores and
    // NaN give 0%, and the cap at 100 comes before the cast, which is undefined for floats beyond
    // the range of int.
    const f32 percent = game.progress.completion_score * 100;
    return std::to_string(percent > 0 ? static_cast<int>(std::min(percent, 100.0f)) : 0) + "%";
}

GUEST_FUNCTION(sub_000243E0, save_record_snapshot);
void save_record_snapshot(Ptr<SaveRecord> slot) {
    DateTime now;
    system_read_clock(now);
    // The stamps go into the running record first, so that the copy at the end carries them into
    // the slot.
    set_text(saved_game->time_text, format_time(now));
    set_text(saved_game->date_text, format_date(now));
    // The live options are kept apart from the record and have to be brought in before it is
    // copied.
    saved_game->options = *player_options;
    *slot = *saved_game;
}

GUEST_FUNCTION(sub_00024320, save_record_load);
void save_record_load(Ptr<SaveRecord> slot) {
    *saved_game = *slot;
    player_progress->flags = 0;
    *trade_is_pending = false;  // it belonged to the game before
    // Valid actions are 0 to action_count - 1; a button with any other number from the file falls
    // back to 0.
    std::ranges::replace_if(
        player_progress->spell_buttons, [](u8 action) { return action >= action_count; }, u8{0});
    render_set_picture_offset(player_progress->screen_offset_x, player_progress->screen_offset_y);
    // Takes the options from the record just copied. The record keeps its saved language, while
    // the live options keep the present one.
    apply_options(saved_game->options);
    *hero_health_target = player_progress->health;
    std::ranges::copy(player_progress->counters, shown_counters.begin());
}

}  // namespace title
