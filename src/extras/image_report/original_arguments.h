// Tells what the image's own functions expect from who calls them, by their first instructions.
#pragma once

#include <span>

#include "guest/unhooked.h"

namespace extras {

/// What a function is given: words on the stack, and a bit for each Register.
struct GivenArguments {
    u32 words = 0;
    u32 registers = 0;
};

/// A function of the image that C++ calls by name, with the arguments of its declaration.
struct OriginalFunction {
    const char* name;
    u32 address;
    GivenArguments declared;

    template <template <class, class> class Kind, class Result, class... Parameters, class Convention>
    constexpr OriginalFunction(const char* its_name, const Kind<Result(Parameters...), Convention>& function)
        : name(its_name), address(function.address), declared{guest::words_on_stack<Convention, Parameters...>()} {
        for (const Register source : Convention::sources) {
            declared.registers |= 1u << source;
        }
    }
};
extern const std::span<const OriginalFunction> original_functions;  // written by tools/write-original-functions

/// What a function reads before it has set it, up to its first call or return. It may take more than that.
GivenArguments arguments_read_by(u32 function);

/// Names the functions that read what their declaration does not give them.
void report_original_arguments();

}  // namespace extras
