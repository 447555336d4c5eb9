// What scripts write into the saved progress.
#include "title/progress/progress_block.h"

#include "title/hud/spell_buttons.h"
#include "title/system/player_progress.h"

namespace title {

GUEST_FUNCTION(sub_00029200, progress_block_set_word)
void progress_block_set_word(s32 index, s16 value) {
    constexpr s32 words_to_end = (sizeof(ProgressBlock) - offsetof(ProgressBlock, reward_keys)) / sizeof(s16);
    if (index >= 0 && index < words_to_end) {
        Ptr<s16>::of(player_progress->reward_keys[0])[index] = value;
    }
}

GUEST_FUNCTION(sub_00031C50, progress_block_extend_pages)
void progress_block_extend_pages() {
    player_progress->has_extended_pages = 1;
}

GUEST_FUNCTION(sub_00037480, progress_block_set_starting_spells)
void progress_block_set_starting_spells() {
    spell_button_set(0, Spell::knock_back);
    spell_button_set(1, Spell::light);
}

}  // namespace title
