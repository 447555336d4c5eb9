// Finds every text in the player's language and loads the font and string table for it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Stores the language index and returns it.
u32 game_text_set_language(u32 language);

/// Returns the console's region group, 0 to 2.
u32 game_text_get_region();

/// Returns the console's own language setting, 1 to 6.
u32 game_text_get_console_language();

/// Returns the language index, 0 to 16.
u32 game_text_get_language();

/// Returns true when region and language use the other layout of the confirm and back buttons.
bool game_text_get_buttons_swapped();

/// Works the language index out from the console's region and language.
inline constexpr Original<void()> game_text_derive_language{0x0002A7E0};

/// Loads the font of that kind and name for the current language and makes it current.
inline constexpr Original<Ptr<FontRecord>(u32 kind, Ptr<char> name)> game_text_load_font{0x0002A8A0};

/// Loads the string table of that name in the current language.
inline constexpr Original<Ptr<StringTable>(Ptr<char> name)> game_text_load_table{0x0002A970};

/// Returns the text for a key in the player's language, or the key itself when there is none.
Ptr<char> game_text_find(Ptr<char> key);

inline constexpr Ptr<u32> console_region{0x32E208};               // 0 to 2; follows the platform
inline constexpr Ptr<u32> console_language{0x32E20C};             // 1 to 6; digit in the locale file
inline constexpr Ptr<u32> game_language{0x32E210};                // 0 to 16
inline constexpr Ptr<b8> buttons_are_swapped{0x32E214};           // region 0 with console_language 3 or 5
inline constexpr Ptr<Ptr<StringTable>> frontend_texts{0x356BF4};  // of frontend and opening, in the current language

/// Part of the names of string tables and fonts, by language.
inline constexpr Array<const Ptr<char>, 17> language_names{0x211588};

}  // namespace title
