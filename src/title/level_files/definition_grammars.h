// Tells the definition parser what object type files and level object files may contain.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Tells the parser what object type files contain, and registers their loader.
void object_type_grammar_create();

/// Tells the parser what level object files contain.
void level_object_grammar_create();

/// Makes room for a level's objects and registers the loader of their files.
void level_object_store_create(u32 count);
void level_object_store_release();

inline constexpr Ptr<Ptr<GrammarSection>> object_type_section{0x356940};
inline constexpr Ptr<Ptr<GrammarSection>> level_object_section{0x356CF4};

inline constexpr Text fourth_kind_word{0x203D64, "point"};   // kind 3 of a parameter: three floats
inline constexpr Text third_kind_word{0x203D6C, "quad"};     // kind 2 of a parameter: four words
inline constexpr Text text_kind_word{0x203D74, "text"};      // kind 1 of a parameter
inline constexpr Text number_kind_word{0x203D7C, "number"};  // kind 0 of a parameter
inline constexpr Text parameter_keyword{0x204318, "value"};  // of a link, and of an event type
inline constexpr Text event_section_name{0x204328, "event"};

/// Section of a child object; keyword of a link's target; kind 8 of a parameter.
inline constexpr Text object_word{0x20D918, "object"};

inline constexpr Text path_section_name{0x20D920, "path"};  // also kind 6 of a parameter
inline constexpr Text script_section_name{0x20D928,
                                          "script"};  // also keyword of a link's script and kind 4 of a parameter

inline constexpr Text volume_section_name{0x20DA28, "shape"};  // also kind 7 of a parameter

}  // namespace title
