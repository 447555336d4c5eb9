// Reads the title's text definition files and hands each section and keyword to the module that registered it.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Create handler: returns its argument, so that the parent object stays the current one.
inline constexpr Original<Ptr<void>(Ptr<void> parent)> grammar_pass_parent{0x0016F540};

/// Keyword handler: copies the first argument into the 32-byte name at the start of a record.
inline constexpr Original<void(Ptr<char> record, Ptr<Ptr<char>> arguments)> grammar_copy_name{0x00170710};

/// Adds a section with its open and close handlers under a parent, or under the grammar root for 0, and returns it.
inline constexpr Original<Ptr<GrammarSection>(Ptr<GrammarSection> parent, Ptr<char> name, AnyCallback open,
                                              AnyCallback close)>
    grammar_section_add{0x0017FA00};

/// Finds a child section by name without regard to case, or 0.
inline constexpr Original<Ptr<GrammarSection>(Ptr<GrammarSection> section, Ptr<char> name)> grammar_section_find{
    0x0017FAE0};

/// Finds a keyword of a section by name without regard to case, or 0.
inline constexpr Original<Ptr<GrammarKeyword>(Ptr<GrammarSection> section, Ptr<char> name)> grammar_keyword_find{
    0x0017FB20};

/// Adds a keyword with its handler to a section and returns the new number of keywords.
inline constexpr Original<u32(Ptr<GrammarSection> section, Ptr<char> name, AnyCallback handler)> grammar_keyword_add{
    0x0017FB60};

/// Frees a section with everything below it, and the grammar with its last top-level section.
inline constexpr Original<void(Ptr<GrammarSection> section)> grammar_section_destroy{0x0017FBD0};

/// Reads a text definition file and calls the handlers of the sections and keywords it holds.
inline constexpr Original<void(Ptr<char> file_name, Ptr<void> context)> grammar_parse_file{0x0017FCC0};

}  // namespace title
