// Lets the keywords of definition files be written as plain functions.
//
//   GRAMMAR_KEYWORD(sub_00140000, chest_set_price)
//   void chest_set_price(Ptr<Chest> chest, s32 coins, Ptr<char> owner) {
//
// The first parameter is the object of the section, the others are what stands in the brackets: s32, f32, Ptr<char>, a
// vector (one argument for each of its numbers), and as the last one GrammarArguments for all that is left. A line that
// says less is passed over, and so is one whose section has no object.
#pragma once

#include <tuple>

#include "guest/guest.h"
#include "title/files/grammar_parser.h"

/// Binds a keyword's handler, declared before, to the guest address in `entry`'s name. Stands above the function's
/// body.
#define GRAMMAR_KEYWORD(entry, function) \
    GUEST_BIND_THROUGH(entry, function, title::grammar_keyword_enter<&function>, Cdecl)

namespace title {

/// How many arguments a parameter takes.
template <class Parameter>
inline constexpr u32 grammar_argument_count = sizeof(Parameter) / sizeof(u32);
template <>
inline constexpr u32 grammar_argument_count<GrammarArguments> = 0;

/// Reads a parameter and moves on to the next one.
template <class Parameter>
Parameter grammar_take(GrammarArguments& arguments) {
    const GrammarArguments own = arguments;
    arguments += grammar_argument_count<Parameter>;
    if constexpr (std::is_same_v<Parameter, GrammarArguments>) {
        return own;
    } else if constexpr (std::is_same_v<Parameter, Ptr<char>>) {
        return own[0];
    } else if constexpr (std::is_same_v<Parameter, s32>) {
        return grammar_read_integer(own[0]);
    } else if constexpr (std::is_same_v<Parameter, f32>) {
        return grammar_read_number(own[0]);
    } else {
        Parameter vector{};
        grammar_read_vector(own, vector);
        return vector;
    }
}

template <class Object, class... Parameters>
void grammar_keyword_call(Ptr<void> object, GrammarArguments arguments, void (*handler)(Ptr<Object>, Parameters...)) {
    if (object && grammar_count_arguments(arguments) >= (grammar_argument_count<Parameters> + ... + 0)) {
        // The braces keep the order.
        std::apply(handler,
                   std::tuple<Ptr<Object>, Parameters...>{object.as<Object>(), grammar_take<Parameters>(arguments)...});
    }
}

/// How the parser calls a keyword's handler.
template <auto handler>
void grammar_keyword_enter(Ptr<void> object, GrammarArguments arguments) {
    grammar_keyword_call(object, arguments, handler);
}

}  // namespace title
