// Lets a lambda stand in for a function of the title that has no C++ body yet, until the test ends:
//
//   stand_in(speech_speak, [&](Ptr<ActorRecord> object, Ptr<char>) { speaker = object.address; });
//
// When the function gets its body, the test runs with that instead, and the compiler asks for the lambda to go.
#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "guest/guest.h"
#include "guest/translations.h"

/// Those of the running test, and whose place they have taken. The next test begins without them.
struct StoodIn {
    std::unique_ptr<guest::Binding> binding;
    const guest::Binding* earlier;
};
inline std::vector<StoodIn> stand_ins;

inline void end_stand_ins() {
    if (stand_ins.empty()) {
        return;
    }
    for (; !stand_ins.empty(); stand_ins.pop_back()) {
        guest::unbind(*stand_ins.back().binding);
        if (stand_ins.back().earlier) {
            guest::bind(*stand_ins.back().earlier);
        }
    }
    guest::forget_translations();
}

template <class Lambda, class Signature>
struct StandIn;

template <class Lambda, class Result, class... Parameters>
struct StandIn<Lambda, Result(Parameters...)> {
    static inline std::optional<Lambda> body;
    static Result answer(Parameters... arguments) { return (*body)(arguments...); }
};

template <class Signature, class Convention, class Lambda>
void stand_in(const Original<Signature, Convention>& original, Lambda lambda) {
    using Own = StandIn<Lambda, Signature>;
    Own::body.emplace(lambda);
    const guest::Binding* const earlier = guest::find_binding(original.address);
    auto* const binding = new guest::Binding{original.address, "stand_in", GUEST_HOST_FUNCTION(Own::answer, Convention),
                                             reinterpret_cast<const void*>(&Own::answer)};
    stand_ins.push_back({std::unique_ptr<guest::Binding>(binding), earlier});
    guest::bind(*binding);
    guest::forget_translations();
}

/// A function that has its body needs nobody to stand in for it: the test runs with the real one.
template <class Result, class... Parameters, class Lambda>
void stand_in(Result (*)(Parameters...), Lambda) = delete;
