// The names of cutscene actors and of their parts, brought into the form that the level knows.
//
// A cutscene's files name things by where they hang: parts between bars, the thing itself last.
#include "title/cutscenes/cutscene_actor.h"

#include <algorithm>
#include <cstring>
#include <string>

#include "title/cutscenes/cutscene_actor_texts.h"
#include "title/cutscenes/cutscene_selection.h"
#include "title/system/text_compare.h"

namespace title {

constexpr Ptr<char> head_name{0x205540};
constexpr Ptr<char> mouth_name{0x2087E4};
constexpr Ptr<char> opponent_name{0x2087F0};  // has head_word in it without being a head

static bool has(Ptr<char> name, Ptr<char> word) {
    return std::strstr(name.get(), word.get());
}

/// Puts a text in the place of a name. Callers have room for any name there.
static void replace(Ptr<char> name, std::string_view text) {
    std::memcpy(name.get(), text.data(), text.size());
    name[static_cast<std::ptrdiff_t>(text.size())] = '\0';
}

GUEST_FUNCTION(sub_000CCCB0, cutscene_actor_classify_name);
Ptr<char> cutscene_actor_classify_name(Ptr<char> name) {
    constexpr Ptr<char> face_words[] = {face_word_1, face_word_2, face_word_3, face_word_4, face_word_5,
                                        face_word_6, face_word_7, face_word_8, face_word_9};
    constexpr Ptr<char> mouth_words[] = {mouth_name, face_name, lip_word};
    const char* const bar = std::strrchr(name.get(), '|');
    const Ptr<char> part = bar ? name + (bar - name.get() + 1) : name;
    const auto has_any = [&](const auto& words) {
        return std::ranges::any_of(words, [&](Ptr<char> word) { return has(part, word); });
    };

    if (has(part, kept_part_word) || text_compare(part, first_kept_part_name) == 0 ||
        text_compare(part, second_kept_part_name) == 0) {
        return part;
    }
    if (has(part, hand_word)) {
        replace(part, hand_name.get());
    } else if (has_any(face_words)) {
        replace(part, face_name.get());
    } else if (has(part, head_word) && !has(part, opponent_name)) {
        replace(part, head_name.get());
    } else if (has_any(mouth_words)) {
        replace(part, mouth_name.get());
    }
    return part;
}

/// Cuts off the mark of a scene: _H, S, C and E with a digit behind each.
static void cut_scene_mark(char* name) {
    constexpr char mark[] = "_H?S?C?E";
    for (char* begin = name + std::strlen(name); begin-- != name;) {
        const auto fits = [](char c, char wanted) { return wanted == '?' ? c != '\0' : c == wanted; };
        if (std::equal(mark, std::end(mark) - 1, begin, [&](char wanted, char c) { return fits(c, wanted); })) {
            *begin = '\0';
            return;
        }
    }
}

GUEST_FUNCTION(sub_000CCEA0, cutscene_actor_trim_name);
Ptr<char> cutscene_actor_trim_name(Ptr<char> name) {
    cut_scene_mark(name.get());
    if (*current_cutscene != 7) {
        return name;
    }
    const auto rename = [&](Ptr<char> first_word, Ptr<char> second_word, Ptr<char> base_name, std::size_t length) {
        if (has(name, first_word) || has(name, second_word)) {
            const char number = name[static_cast<std::ptrdiff_t>(std::strlen(name.get())) - 1];
            replace(name, std::string(base_name.get()).substr(0, length) + number);
        }
    };
    rename(first_walker_word, second_walker_word, walker_base_name, 9);
    rename(first_sitter_word, second_sitter_word, sitter_base_name, 10);
    return name;
}

GUEST_FUNCTION(sub_000CD330, cutscene_actor_extract_field);
void cutscene_actor_extract_field(Ptr<char> source, Ptr<char> destination) {
    const std::string_view text = source.get();
    const std::size_t end = text.rfind('|');
    const std::size_t begin = end == 0 || end == text.npos ? text.npos : text.rfind('|', end - 1);
    replace(destination, begin == text.npos ? "" : text.substr(begin + 1, end - begin - 1));
}

}  // namespace title
