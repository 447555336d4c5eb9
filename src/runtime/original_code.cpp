// Chooses the functions by the words of the switch.
#include "runtime/original_code.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <string>
#include <vector>

#include "guest/dispatch.h"
#include "guest/translations.h"

namespace runtime {

namespace {

// Turns a list of words into a choice, for each binding, between its C++ body and the image's own
// code. leave_to_image puts stays_ours behind the caller's words, splits the text and hands the
// verdict of is_chosen on every binding to the guest side. While judging, is_chosen marks the
// words that fit something, so the marks are complete only after the last binding; the rest are
// then reported.
constexpr std::string_view title_folder = "src/title/";

// These keep something in the program's own memory, and C++ everywhere calls them: the image's own would miss it.
constexpr std::string_view stays_ours =
    ",-system/heap.cpp,-files/archive_list.cpp,-files/resource_loader.cpp,-files/resource_cache.cpp"
    ",-fade_list_init,-fade_list_shutdown,-scene_frame_destroy,-scene_frame_destroy_later";

// So do these, but only for each other: who names one means both.
constexpr std::string_view pairs[][2] = {
    {"level_object_loader_run", "level_object_loader_unload"},
    {"cutscene_animation_set", "cutscene_animation_restore_all"},
};

// The text is a view into the string that was split, which has to outlive the list.
struct Word {
    std::string_view text;
    bool is_left;
    bool fits_any = false;
};

std::vector<Word> split(std::string_view words) {
    std::vector<Word> list;
    while (!words.empty()) {
        const std::string_view word = words.substr(0, words.find(','));
        // The comma goes with its word; the last word has none, so min keeps the step within the
        // text. Of "hud/,,-" only "hud/" enters the list.
        words.remove_prefix(std::min(word.size() + 1, words.size()));
        const bool is_left = !word.starts_with('-');
        if (const std::string_view text = word.substr(is_left ? 0 : 1); !text.empty()) {
            list.push_back({text, is_left});
        }
    }
    return list;
}

bool means(std::string_view word, std::string_view function) {
    return word == function || std::ranges::any_of(pairs, [&](const auto& pair) {
               return std::ranges::count(pair, word) && std::ranges::count(pair, function);
           });
}

// Later words overrule earlier ones: with "all,-hud/" a function in hud/health_hud.cpp is first
// chosen, then not. The loop never stops early, since overruled words need their mark too. What no
// word fits stays C++.
bool is_chosen(const guest::Binding& binding, std::vector<Word>& words) {
    std::string_view file = binding.file;
    if (!file.starts_with(title_folder)) {
        return false;
    }
    file.remove_prefix(title_folder.size());
    bool is_left = false;
    for (Word& word : words) {
        // A word with a slash is the beginning of a path below src/title/; without one it has to
        // be a whole function name, so "hud" does not mean "hud/".
        const bool is_place = word.text.find('/') != word.text.npos;
        if (word.text == "all" || (is_place ? file.starts_with(word.text) : means(word.text, binding.name))) {
            word.fits_any = true;
            is_left = word.is_left;
        }
    }
    return is_left;
}

}  // namespace

u32 leave_to_image(std::string_view words) {
    // Standing last, stays_ours beats even a function named outright. Its leading comma parts it
    // from the caller's last word.
    const std::string all_words = std::string(words) + std::string(stays_ours);
    std::vector<Word> list = split(all_words);
    u32 count = 0;
    for (const guest::Binding& binding : guest::bindings()) {
        count += guest::leave_to_image(binding, is_chosen(binding, list));
    }
    guest::forget_translations();
    for (const Word& word : list) {
        if (!word.fits_any) {
            std::fprintf(stderr, "[BOOT] RECOMP_ORIGINAL: src/title has no function, file or room \"%.*s\"\n",
                         static_cast<int>(word.text.size()), word.text.data());
        }
    }
    return count;
}

void obey_original_switch() {
    if (const char* const words = std::getenv("RECOMP_ORIGINAL"); words && *words) {
        std::fprintf(stderr, "[BOOT] RECOMP_ORIGINAL=%s leaves %u functions to the image that have a C++ body\n", words,
                     leave_to_image(words));
    }
}

}  // namespace runtime
