// Tells the definition parser what object type files and level object files may contain.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<GrammarSection>> object_type_section{0x356940};
inline constexpr Ptr<Ptr<GrammarSection>> level_object_section{0x356CF4};

/// Builds the grammar of object type files and registers their loader.
inline constexpr Original<void()> object_type_grammar_create{0x00147460};

/// Makes room for a level's object definitions and registers the loader of their files.
inline constexpr Original<void(u32 count)> level_object_store_create{0x00149CC0};

/// Removes the loader of the level object definition files and frees their records.
inline constexpr Original<void()> level_object_store_release{0x00149D20};

/// Builds the grammar of level object definition files.
inline constexpr Original<void()> level_object_grammar_create{0x0014A4D0};

}  // namespace title
