// Reads the title's text definition files and hands each section and keyword to the module that registered it.
//
//   Model                       a section: its open handler makes the object that the section describes
//   {
//       Parts(2)                a keyword with its arguments
//       Textures({a, b}, c)     two arguments, the first one with a comma in it
//   }                           the close handler
//
// Lines end with a carriage return. Names are compared without regard to case; what nobody registered is skipped.
#pragma once

#include <initializer_list>

#include "guest/guest.h"

namespace title {

/// Texts, with a null pointer behind the last one.
using GrammarArguments = Ptr<Ptr<char>>;

/// A keyword's handler gets the section's object and the arguments.
struct GrammarKeyword {
    char name[64];
    AnyCallback handler;
};
static_assert(sizeof(GrammarKeyword) == 68);

/// The open handler gets the parent section's object and returns the section's own, which the close handler gets.
struct GrammarSection {
    char name[64];
    AnyCallback open;
    AnyCallback close;
    u32 section_count;
    Ptr<Ptr<GrammarSection>> sections;
    u32 keyword_count;
    Ptr<Ptr<GrammarKeyword>> keywords;
    Ptr<GrammarSection> parent;
};
static_assert(sizeof(GrammarSection) == 92);

/// Adds a section under a parent, or at the top for null, and returns it; null when there is no memory.
Ptr<GrammarSection> grammar_section_add(Ptr<GrammarSection> parent, Ptr<char> name, AnyCallback open,
                                        AnyCallback close);

/// Adds a keyword to a section and returns the section's new number of keywords.
u32 grammar_keyword_add(Ptr<GrammarSection> section, Ptr<char> name, AnyCallback handler);

/// A keyword's name in the image and its handler; without one the keyword is known and has no effect.
struct GrammarKeywordRow {
    Ptr<char> name;
    AnyCallback handler;
};

/// Adds a section with all its keywords.
Ptr<GrammarSection> grammar_section_define(Ptr<GrammarSection> parent, Ptr<char> name, AnyCallback open,
                                           AnyCallback close, std::initializer_list<GrammarKeywordRow> keywords);

/// Find what a section holds by its name; null when it holds no such thing.
Ptr<GrammarSection> grammar_section_find(Ptr<GrammarSection> section, Ptr<char> name);
Ptr<GrammarKeyword> grammar_keyword_find(Ptr<GrammarSection> section, Ptr<char> name);

/// Frees a section with everything below it.
void grammar_section_destroy(Ptr<GrammarSection> section);

/// Reads a file and calls the handlers of what it holds; `object` is the parent object of its top sections.
void grammar_parse_file(Ptr<char> file_name, Ptr<void> object);

/// The same for a file in which only one of the top sections has a meaning; null: all of them.
void grammar_parse_section(Ptr<char> file_name, Ptr<GrammarSection> section, Ptr<void> object);

/// An open handler for sections that describe their parent's object.
Ptr<void> grammar_pass_parent(Ptr<void> parent);

/// Keyword handler: copies the first argument into the name of 32 characters with which a record begins.
void grammar_copy_name(Ptr<char> record, GrammarArguments arguments);

// What keyword handlers make of their arguments.

u32 grammar_count_arguments(GrammarArguments arguments);

/// The number at the begin of a text; 0 without one, and without a text.
s32 grammar_read_integer(Ptr<char> text);
f32 grammar_read_number(Ptr<char> text);

/// Fills a vector from the first arguments; returns false, and changes nothing, when there are too few.
template <class Vector>
bool grammar_read_vector(GrammarArguments arguments, Vector& out) {
    constexpr u32 count = sizeof(Vector) / sizeof(f32);
    if (grammar_count_arguments(arguments) < count) {
        return false;
    }
    for (u32 i = 0; i < count; ++i) {
        reinterpret_cast<f32*>(&out)[i] = grammar_read_number(arguments[i]);
    }
    return true;
}

}  // namespace title
