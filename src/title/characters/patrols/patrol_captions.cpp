// What patrols say: the texts in the player's language, and the keys of the voices.
#include "title/characters/patrols/patrol_captions.h"

#include <algorithm>
#include <span>

#include "title/characters/patrols/contact_patrol.h"
#include "title/characters/patrols/patrol.h"
#include "title/characters/patrols/patrol_captions_texts.h"
#include "title/characters/patrols/patrol_signals.h"
#include "title/text/game_text.h"

namespace title {

namespace {

constexpr std::size_t voice_length = 32;  // of the key, with its end

void copy_key(Ptr<char> key, Ptr<char> voice) {
    const std::string_view text = std::string_view(key.get()).substr(0, voice_length - 1);
    *std::ranges::copy(text, voice.get()).out = 0;
}

/// Some lines have two keys, one for the text and one for the voice.
void load(std::span<const Ptr<char>> text_keys, std::span<const Ptr<char>> voice_keys, Ptr<char[32]> voices,
          Ptr<Ptr<char>> captions) {
    for (u32 i = 0; i < text_keys.size(); ++i) {
        captions[i] = game_text_find(text_keys[i]);
        copy_key(voice_keys[i], Ptr<char>::of(voices[i][0]));
    }
}

void load(std::span<const Ptr<char>> keys, Ptr<char[32]> voices, Ptr<Ptr<char>> captions) {
    load(keys, keys, voices, captions);
}

void load_second_voice() {
    constexpr Ptr<char> caught[] = {caught_key_second_1, caught_key_second_2, caught_key_second_3,
                                    caught_key_second_4, caught_key_second_5, caught_key_second_6};
    constexpr Ptr<char> chase[] = {chase_key_second_1, chase_key_second_2};
    constexpr Ptr<char> search[] = {search_key_second_1, search_key_second_2, search_key_second_3,
                                    search_key_second_4, search_key_second_5, search_key_second_6,
                                    search_key_second_7, search_key_second_8, search_key_second_9};
    load(caught, caught_voices_second, caught_captions_second);
    load(chase, chase_voices_second, chase_captions_second);
    load(search, search_voices_second, search_captions_second);
}

void load_first_voice() {
    constexpr Ptr<char> caught[] = {caught_key_first_1, caught_key_first_2, caught_key_first_3, caught_key_first_4,
                                    caught_key_first_5, caught_key_first_6, caught_key_first_7};
    constexpr Ptr<char> chase[] = {chase_key_first_1, chase_key_first_2};
    constexpr Ptr<char> search[] = {search_key_first_1, search_key_first_2, search_key_first_3,
                                    search_key_first_4, search_key_first_5, search_key_first_6,
                                    search_key_first_7, search_key_first_8, search_key_first_9};
    load(caught, caught_voices_first, caught_captions_first);
    load(chase, chase_voices_first, chase_captions_first);
    load(search, search_voices_first, search_captions_first);
}

void load_special_voice() {
    constexpr Ptr<char> caught[][3] = {
        {caught_text_key_special_1, caught_text_key_special_2, caught_text_key_special_3},
        {caught_voice_key_special_1, caught_voice_key_special_2, caught_voice_key_special_3}};
    constexpr Ptr<char> chase[][2] = {{chase_text_key_special_1, chase_text_key_special_2},
                                      {chase_voice_key_special_1, chase_voice_key_special_2}};
    constexpr Ptr<char> search[][3] = {
        {search_text_key_special_1, search_text_key_special_2, search_text_key_special_3},
        {search_voice_key_special_1, search_voice_key_special_2, search_voice_key_special_3}};
    load(caught[0], caught[1], caught_voices_special, caught_captions_special);
    load(chase[0], chase[1], chase_voices_special, chase_captions_special);
    load(search[0], search[1], search_voices_special, search_captions_special);
}

}  // namespace

GUEST_FUNCTION(sub_000A6490, patrol_captions_load_contact_kind);
void patrol_captions_load_contact_kind() {
    load_second_voice();
    load_first_voice();
    load_special_voice();
    copy_key(launch_voice_key_special, launch_voice_special);
    copy_key(launch_key_second, launch_voice_second);
    copy_key(launch_key_first, launch_voice_first);
    *contact_captions_are_loaded = true;

    // The patrols of the level before are gone.
    *alerted_patrol = nullptr;
    *speaking_patrol = nullptr;
    *hero_is_caught = false;
}

GUEST_FUNCTION(sub_000A8BE0, patrol_captions_load_reach_kind);
void patrol_captions_load_reach_kind() {
    constexpr Ptr<char> caught[] = {reach_caught_key_1, reach_caught_key_2, reach_caught_key_3, reach_caught_key_4};
    constexpr Ptr<char> chase[] = {reach_chase_key_1, reach_chase_key_2, reach_chase_key_3};
    constexpr Ptr<char> search[] = {reach_search_key_1, reach_search_key_2, reach_search_key_3,
                                    reach_search_key_4, reach_search_key_5, reach_search_key_6};
    load(caught, reach_caught_voices, reach_caught_captions);
    load(chase, reach_chase_voices, reach_chase_captions);
    load(search, reach_search_voices, reach_search_captions);
    *reach_captions_are_loaded = true;
}

}  // namespace title
