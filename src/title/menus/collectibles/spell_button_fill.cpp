// No spell button stays empty while the hero has a spell for it.
#include "title/menus/collectibles/spell_button_fill.h"

#include "title/drawing/sprite_batch.h"
#include "title/progress/progress_block.h"
#include "title/progress/spell_button_content.h"
#include "title/system/player_progress.h"

namespace title {

GUEST_FUNCTION(sub_0003C250, spell_button_fill_empty);
void spell_button_fill_empty() {
    // The order is the priority: the first spell that is held and not yet on a button wins.
    constexpr Spell spells[] = {Spell::knock_back, Spell::light, Spell::cutting,
                                Spell::bounce,     Spell::fire,  Spell::unlock};
    const auto is_free = [](Spell spell) {
        return progress_block_find_held_item(spell) >= 0 && !progress_block_is_spell_on_button(spell);
    };
    // Button 1 is served first, then 0, then 2. The search starts afresh for each, so a spell just
    // assigned is passed over: with only light and fire held and all buttons empty, 1 gets light,
    // 0 gets fire and 2 stays empty.
    for (const u32 button : {1u, 0u, 2u}) {
        if (player_progress->spell_buttons[button] != Spell::none) {
            continue;
        }
        if (const Spell* const spell = std::ranges::find_if(spells, is_free); spell != std::end(spells)) {
            spell_button_set(button, *spell);
        }
    }
}

}  // namespace title
