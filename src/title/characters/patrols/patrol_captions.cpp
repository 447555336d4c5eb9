// What patrols say: the texts in the player's language, and the keys of the voices.
#include "title/characters/patrols/patrol_captions.h"

#include <algorithm>
#include <span>

#include "title/characters/patrols/patrol.h"
#include "title/characters/patrols/patrol_signals.h"
#include "title/text/game_text.h"

namespace title {

namespace {

// Fills the tables from which patrols take their lines: for each line a pointer to the caption in
// the player's language and a copy of the key of its voice. Each group of lines is a local array
// of keys that load walks through, writing captions and voices at the same index. There is one
// entry point for each kind of patrol. The one for the contact kind also clears the state that
// patrols share, so it has to run before patrol_begin enters a patrol there.
constexpr std::size_t voice_length = 32;  // of the key, with its end

void copy_key(Ptr<char> key, Ptr<char> voice) {
    // At most 31 characters are copied, which leaves room for the closing zero: a key of 40
    // characters is cut after the 31st, and the zero goes to index 31. Each destination must
    // therefore hold 32 bytes.
    const std::string_view text = std::string_view(key.get()).substr(0, voice_length - 1);
    *std::ranges::copy(text, voice.get()).out = 0;
}

/// Some lines have two keys, one for the text and one for the voice.
void load(std::span<const Ptr<char>> text_keys, std::span<const Ptr<char>> voice_keys, Ptr<char[32]> voices,
          Ptr<Ptr<char>> captions) {
    // The number of text keys alone sets the length, so voice_keys, voices and captions must have
    // at least as many entries. Captions are kept as pointers to the found text and voices as
    // copies, so after a change of language the captions have to be loaded again.
    for (u32 i = 0; i < text_keys.size(); ++i) {
        captions[i] = game_text_find(text_keys[i]);
        copy_key(voice_keys[i], Ptr<char>::of(voices[i][0]));
    }
}

void load(std::span<const Ptr<char>> keys, Ptr<char[32]> voices, Ptr<Ptr<char>> captions) {
    // One list serves as both, for lines whose text and voice share a key.
    load(keys, keys, voices, captions);
}

void load_second_voice() {
    constexpr Ptr<char> caught[] = {Text{0x206D00, "caught b 1"}, Text{0x206CEC, "caught b 2"},
                                    Text{0x206CD8, "caught b 3"}, Text{0x206CC4, "caught b 4"},
                                    Text{0x206CB0, "caught b 5"}, Text{0x206C9C, "caught b 6"}};
    constexpr Ptr<char> chase[] = {Text{0x206C84, "chase b 1"}, Text{0x206C70, "chase b 2"}};
    constexpr Ptr<char> search[] = {
        Text{0x206C58, "search b 1"}, Text{0x206C40, "search b 2"}, Text{0x206C28, "search b 3"},
        Text{0x206C10, "search b 4"}, Text{0x206BF8, "search b 5"}, Text{0x206BE0, "search b 6"},
        Text{0x206BC8, "search b 7"}, Text{0x206BB0, "search b 8"}, Text{0x206B98, "search b 9"}};
    // The sets differ in size: six caught lines here, seven in the first voice and three in the
    // special one. A key added to an array makes load write one entry more, so the tables behind
    // it must grow as well.
    load(caught, caught_voices_second, caught_captions_second);
    load(chase, chase_voices_second, chase_captions_second);
    load(search, search_voices_second, search_captions_second);
}

void load_first_voice() {
    constexpr Ptr<char> caught[] = {Text{0x206B80, "caught a 1"}, Text{0x206B6C, "caught a 2"},
                                    Text{0x206B58, "caught a 3"}, Text{0x206B44, "caught a 4"},
                                    Text{0x206B30, "caught a 5"}, Text{0x206B1C, "caught a 6"},
                                    Text{0x206B04, "caught a 7"}};
    constexpr Ptr<char> chase[] = {Text{0x206AEC, "chase a 1"}, Text{0x206AD8, "chase a 2"}};
    constexpr Ptr<char> search[] = {
        Text{0x206AC0, "search a 1"}, Text{0x206AA8, "search a 2"}, Text{0x206A90, "search a 3"},
        Text{0x206A78, "search a 4"}, Text{0x206A60, "search a 5"}, Text{0x206A48, "search a 6"},
        Text{0x206A30, "search a 7"}, Text{0x206A18, "search a 8"}, Text{0x206A00, "search a 9"}};
    load(caught, caught_voices_first, caught_captions_first);
    load(chase, chase_voices_first, chase_captions_first);
    load(search, search_voices_first, search_captions_first);
}

void load_special_voice() {
    // Row 0 holds the text keys and row 1 the voice keys, and a column is one line. The calls
    // below pass the rows in this order; swapped, the captions would be looked up by voice key.
    constexpr Ptr<char> caught[][3] = {
        {Text{0x2069EC, "caught text 1"}, Text{0x2069C4, "caught text 2"}, Text{0x20699C, "caught text 3"}},
        {Text{0x2069D8, "caught voice 1"}, Text{0x2069B0, "caught voice 2"}, Text{0x206988, "caught voice 3"}}};
    constexpr Ptr<char> chase[][2] = {{Text{0x206974, "chase text 1"}, Text{0x20694C, "chase text 2"}},
                                      {Text{0x206960, "chase voice 1"}, Text{0x206938, "chase voice 2"}}};
    constexpr Ptr<char> search[][3] = {
        {Text{0x206928, "search t 1"}, Text{0x206904, "search t 2"}, Text{0x2068E0, "search t 3"}},
        {Text{0x206914, "search v 1"}, Text{0x2068F0, "search v 2"}, Text{0x2068CC, "search v 3"}}};
    load(caught[0], caught[1], caught_voices_special, caught_captions_special);
    load(chase[0], chase[1], chase_voices_special, chase_captions_special);
    load(search[0], search[1], search_voices_special, search_captions_special);
}

}  // namespace

constexpr Ptr<b8> contact_captions_are_loaded{0x33E948};  // nothing reads it

GUEST_FUNCTION(sub_000A6490, patrol_captions_load_contact_kind);
void patrol_captions_load_contact_kind() {
    load_second_voice();
    load_first_voice();
    load_special_voice();
    // The launch lines go through copy_key and not through load, since they get a voice but no
    // caption here.
    copy_key(Text{0x2068B8, "launch voice"}, launch_voice_special);
    copy_key(launch_key_second, launch_voice_second);
    copy_key(launch_key_first, launch_voice_first);
    *contact_captions_are_loaded = true;

    // The patrols of the level before are gone.
    *alerted_patrol = nullptr;
    *speaking_patrol = nullptr;
    *hero_is_caught = false;
}

constexpr Ptr<b8> reach_captions_are_loaded{0x33EB39};  // nothing reads it

GUEST_FUNCTION(sub_000A8BE0, patrol_captions_load_reach_kind);
void patrol_captions_load_reach_kind() {
    // Each key here names both the text and the voice, so the short form of load is enough. Unlike
    // the loader of the contact kind, this one leaves alerted_patrol, speaking_patrol and
    // hero_is_caught as they are.
    constexpr Ptr<char> caught[] = {reach_caught_key_1, Text{0x206E58, "guard_caught_2"},
                                    Text{0x206E44, "guard_caught_3"}, Text{0x206E30, "guard_caught_4"}};
    constexpr Ptr<char> chase[] = {Text{0x206E1C, "guard_chase_1"}, Text{0x206E04, "guard_chase_2"},
                                   Text{0x206DEC, "guard_chase_3"}};
    constexpr Ptr<char> search[] = {Text{0x206DD4, "guard_search_1"}, Text{0x206DBC, "guard_search_2"},
                                    Text{0x206DA4, "guard_search_3"}, Text{0x206D90, "guard_search_4"},
                                    Text{0x206D7C, "guard_search_5"}, Text{0x206D68, "guard_search_6"}};
    load(caught, reach_caught_voices, reach_caught_captions);
    load(chase, reach_chase_voices, reach_chase_captions);
    load(search, reach_search_voices, reach_search_captions);
    *reach_captions_are_loaded = true;
}

}  // namespace title
