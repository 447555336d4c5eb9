// How arguments and results travel between C++ and the guest.
//
// A caller pushes its arguments on the guest's stack (g_esp), the first one lowest, then a return address.
// The function finds its arguments above the return address, removes that (and with Stdcall the arguments
// too), and leaves its result in eax, in edx:eax (64 bits) or on the x87 stack (floating point).
//
// `enter` receives such a call for a C++ function, `call` makes one for a C++ caller. References and native
// pointers travel as guest addresses: an object that lies in host memory is lent a place on the guest's stack
// for the length of the call. A pointer lends one object: arrays are `T (&values)[8]` or `Ptr<T>`.
#pragma once

#include <array>
#include <cstring>
#include <type_traits>
#include <utility>

#include "guest/memory.h"
#include "guest/registers.h"
#include "guest/types.h"

/// Where a parameter may come from instead of the stack.
enum Register : u8 { EAX, ECX, EDX, EBX, ESI, EDI, EBP, ST0, ST1, XMM0 };

template <bool callee_removes, Register... registers>
struct Convention {
    static constexpr bool callee_removes_arguments = callee_removes;
    static constexpr u32 register_count = sizeof...(registers);
    static constexpr std::array<Register, sizeof...(registers)> sources{registers...};
};

using Cdecl = Convention<false>;
using Stdcall = Convention<true>;
using Thiscall = Convention<true, ECX>;
template <Register... registers>
using Registers = Convention<false, registers...>;
template <Register... registers>
using RegistersStdcall = Convention<true, registers...>;

/// Leaves arguments, counted from 0, in eax, and for some functions further ones in ecx and edx.
template <class Base, u32... arguments>
struct Returning : Base {
    static constexpr std::array<u32, sizeof...(arguments)> returned_arguments{arguments...};
};

/// The arguments behind a text format, as a C++ function with such a list receives them: its last parameter.
struct Arguments {
    const u32* words;
};

namespace guest {

/// What C passes for an argument without a declared parameter.
template <class T>
using Promoted = std::conditional_t<std::is_same_v<T, f32>, f64, T>;

template <class T>
inline constexpr bool is_address = std::is_reference_v<T> || std::is_pointer_v<T>;

template <class T>
inline constexpr bool is_float = std::is_floating_point_v<T>;

/// Whether a result takes edx, too.
template <class T>
inline constexpr bool is_long = !is_float<T> && sizeof(T) == 8;
template <>
inline constexpr bool is_long<void> = false;

/// The 32-bit words that a parameter takes on the stack.
template <class T>
consteval u32 word_count() {
    if constexpr (is_address<T>) {
        return 1;
    } else if constexpr (std::is_same_v<T, Arguments>) {
        return 0;
    } else {
        static_assert(std::is_trivially_copyable_v<T>, "only plain values can be passed to the guest");
        return (sizeof(T) + 3) / 4;
    }
}

/// A received argument from its words.
template <class T>
T receive(const u32* words) {
    if constexpr (std::is_reference_v<T>) {
        return *host<std::remove_reference_t<T>>(*words);
    } else if constexpr (std::is_pointer_v<T>) {
        return *words ? host<std::remove_pointer_t<T>>(*words) : nullptr;
    } else if constexpr (std::is_same_v<T, bool>) {
        return (*words & 0xFF) != 0;
    } else if constexpr (std::is_same_v<T, Arguments>) {
        return {words};
    } else {
        T value;
        std::memcpy(&value, words, sizeof(T));
        return value;
    }
}

u32& general_register(Register source);  // an integer register

/// A received argument that comes in a register. ST1 is listed, and taken, before ST0.
template <class T>
T receive_register(Register source) {
    if constexpr (is_float<T>) {
        if (source == XMM0) {
            return static_cast<T>(processor_xmm0());
        }
        const f64 top = x87_pop();
        if (source == ST0) {
            return static_cast<T>(top);
        }
        const f64 below = x87_pop();
        x87_push(top);
        return static_cast<T>(below);
    } else {
        return receive<T>(&general_register(source));
    }
}

template <class T>
void give_result(const T& value) {
    if constexpr (is_float<T>) {
        x87_push(value);
    } else if constexpr (is_long<T>) {
        u64 bits;
        std::memcpy(&bits, &value, 8);
        g_eax = static_cast<u32>(bits);
        g_edx = static_cast<u32>(bits >> 32);
    } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
        g_eax = static_cast<u32>(value);
    } else {
        static_assert(sizeof(T) == 4);
        std::memcpy(&g_eax, &value, 4);
    }
}

template <class T>
T take_result() {
    if constexpr (is_float<T>) {
        return static_cast<T>(x87_pop());
    } else if constexpr (!std::is_void_v<T>) {
        const u32 words[2] = {g_eax, g_edx};
        return receive<T>(words);
    }
}

/// The arguments of a call from the guest, to be taken in their order.
template <class Convention>
class Received {
  public:
    template <class T>
    T take() {
        if constexpr (Convention::register_count > 0) {
            if (taken_ < Convention::register_count) {
                return receive_register<T>(Convention::sources[taken_++]);
            }
        }
        const u32* const words = next_;
        next_ += word_count<T>();
        return receive<T>(words);
    }

  private:
    const u32* next_ = host<const u32>(g_esp + 4);
    u32 taken_ = 0;
};

/// Calls a function and leaves its result for the guest. It is an object, so that its arguments can stand in braces:
/// these keep the order in which they are taken.
template <class Result, class... Parameters>
struct Answer {
    Answer(Result (*function)(Parameters...), Parameters... arguments) {
        if constexpr (std::is_void_v<Result>) {
            function(arguments...);
        } else {
            give_result<Result>(function(arguments...));
        }
    }
};

/// The words on the stack that belong to the first `count` parameters.
template <class Convention, class... Parameters>
constexpr u32 words_on_stack(u32 count = sizeof...(Parameters)) {
    u32 words = 0, index = 0;
    ((words += index >= Convention::register_count && index < count ? word_count<Parameters>() : 0, ++index), ...);
    return words;
}

template <class Convention, class... Parameters>
void return_arguments() {
    u32* const registers[] = {&g_eax, &g_ecx, &g_edx};
    const u32* const words = host<const u32>(g_esp + 4);
    for (u32 i = 0; i < Convention::returned_arguments.size(); ++i) {
        *registers[i] = words[words_on_stack<Convention, Parameters...>(Convention::returned_arguments[i])];
    }
}

/// Runs a C++ function for a caller that has prepared the guest's registers and stack. All functions of one signature
/// share this code, which spares the compiler most of its work.
///
/// The title's own compiler knew which functions leave ecx and edx alone, and their callers count on that. What a C++
/// function calls may change both, so they are given back.
template <class Convention, class Result, class... Parameters>
void enter(const void* function) {
    const u32 ecx = g_ecx;
    [[maybe_unused]] const u32 edx = g_edx;
    Received<Convention> received;
    Answer<Result, Parameters...>{reinterpret_cast<Result (*)(Parameters...)>(const_cast<void*>(function)),
                                  received.template take<Parameters>()...};
    g_ecx = ecx;
    if constexpr (!is_long<Result>) {
        g_edx = edx;
    }
    if constexpr (requires { Convention::returned_arguments; }) {
        return_arguments<Convention, Parameters...>();
    }
    g_esp += 4;
    if constexpr (Convention::callee_removes_arguments) {
        g_esp += 4 * words_on_stack<Convention, Parameters...>();
    }
}

/// The `enter` of a function.
template <class Convention, class Result, class... Parameters>
constexpr auto entry_for(Result (*)(Parameters...)) {
    return &enter<Convention, Result, Parameters...>;
}

/// The words that a function of this convention removes from the stack, besides the return address.
template <class Convention, class Result, class... Parameters>
consteval u32 words_removed(Result (*)(Parameters...)) {
    return Convention::callee_removes_arguments ? words_on_stack<Convention, Parameters...>() : 0;
}

/// Puts a copy of host data on the guest's stack; returns its guest address.
template <class T>
u32 lend(const T& object) {
    constexpr u32 alignment = sizeof(T) >= 16 ? 16 : 4;
    g_esp = (g_esp - static_cast<u32>(sizeof(T))) & ~(alignment - 1);
    std::memcpy(host(g_esp), &object, sizeof(T));
    return g_esp;
}

/// An argument that is an address for the guest: an object in host memory is lent for the length of the call.
template <class T>
class Lent {
  public:
    u32 address;

    explicit Lent(T value) {
        if constexpr (std::is_pointer_v<T>) {
            lend_object(value);
        } else {
            lend_object(&value);
        }
    }
    Lent(const Lent&) = delete;
    Lent& operator=(const Lent&) = delete;

    ~Lent() {
        if constexpr (!std::is_const_v<Object>) {
            if (lent_) {
                std::memcpy(lent_, host(address), sizeof(Object));
            }
        }
    }

  private:
    using Object = std::remove_pointer_t<std::remove_reference_t<T>>;

    void lend_object(Object* object) {
        if (!object || is_guest(object)) {
            address = object ? address_of(object) : 0;
        } else {
            address = lend(*object);
            lent_ = object;
        }
    }

    Object* lent_ = nullptr;
};

/// An argument on its way to the guest.
template <class T>
using Sent = std::conditional_t<is_address<T>, Lent<T>, T>;

template <class T>
void send_register(Register target, const T& argument) {
    if constexpr (is_float<T>) {
        target == XMM0 ? processor_set_xmm0(static_cast<f32>(argument)) : x87_push(argument);
    } else if constexpr (sizeof(T) < 4) {
        general_register(target) = static_cast<u32>(argument);
    } else {
        std::memcpy(&general_register(target), &argument, 4);
    }
}

/// Writes an argument's words, and moves `place` behind them.
template <class T>
void write_words(const T& argument, u32*& place) {
    static_assert(word_count<T>() > 0, "a list of arguments can't be passed on");
    if constexpr (sizeof(T) < 4) {
        *place = static_cast<u32>(argument);
    } else {
        std::memcpy(place, &argument, sizeof(T));
    }
    place += word_count<T>();
}

/// Puts an argument where the called function looks for it, and moves on to the next one.
template <class Convention, class T>
void send(const T& argument, u32& index, u32*& stack) {
    if constexpr (Convention::register_count > 0) {
        if (index < Convention::register_count) {
            send_register(Convention::sources[index++], argument);
            return;
        }
    }
    write_words(argument, stack);
}

template <class Convention, class T>
void send(const Lent<T>& argument, u32& index, u32*& stack) {
    send<Convention>(argument.address, index, stack);
}

/// Says once of each function that it takes other arguments from the stack than the `words` of its declaration.
[[gnu::cold]] void log_unbalanced_stack(u32 function, u32 words, s32 words_left);

template <class Convention, class... Parameters>
void call_with(void (*enter_target)(u32 target), u32 target, const Sent<Parameters>&... arguments) {
    [[maybe_unused]] const u32 balanced = g_esp;
    g_esp -= 4 * words_on_stack<Convention, Parameters...>();
    [[maybe_unused]] u32* stack = host<u32>(g_esp);
    [[maybe_unused]] u32 index = 0;
    (send<Convention>(arguments, index, stack), ...);
    g_esp -= 4;
    *host<u32>(g_esp) = return_trap;
    enter_target(target);
    if constexpr (Convention::callee_removes_arguments) {
        if (g_esp != balanced) [[unlikely]] {
            log_unbalanced_stack(target, words_on_stack<Convention, Parameters...>(),
                                 static_cast<s32>(balanced - g_esp) / 4);
        }
    }
}

/// Calls the function at a guest address; `enter_target` is enter_address or enter_indirect.
template <class Convention, class Result, class... Parameters>
Result call(void (*enter_target)(u32 target), u32 target, std::type_identity_t<Parameters>... arguments) {
    const u32 stack = g_esp;
    const u32 kept[] = {g_ebx, g_esi, g_edi, g_ebp};
    call_with<Convention, Parameters...>(enter_target, target, Sent<Parameters>(arguments)...);
    g_esp = stack;
    if constexpr (Convention::register_count > 0) {
        g_ebx = kept[0], g_esi = kept[1], g_edi = kept[2], g_ebp = kept[3];
    }
    if constexpr (std::is_void_v<Result>) {
        g_fp_top = 0;
    } else {
        const Result result = take_result<Result>();
        g_fp_top = 0;  // some functions leave more numbers than their caller takes
        return result;
    }
}

}  // namespace guest
