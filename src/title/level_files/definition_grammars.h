// Tells the definition parser what object type files and level object files may contain.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

inline constexpr Ptr<Ptr<GrammarSection>> object_type_section{0x356940};
inline constexpr Ptr<Ptr<GrammarSection>> level_object_section{0x356CF4};

/// Tells the parser what object type files contain, and registers their loader.
void object_type_grammar_create();

/// Tells the parser what level object files contain.
void level_object_grammar_create();

/// Makes room for a level's objects and registers the loader of their files.
void level_object_store_create(u32 count);
void level_object_store_release();

}  // namespace title
