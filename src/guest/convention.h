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
#include <tuple>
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

/// Leaves one of the arguments on the stack, counted from 0, in eax.
template <u32 argument, class Base = Cdecl>
struct Returning : Base {
    static constexpr u32 returned_argument = argument;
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
    } else if constexpr (sizeof(T) == 8) {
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

template <class Convention, class Result, class... Parameters, std::size_t... index>
void enter_with(Result (*function)(Parameters...), std::index_sequence<index...>) {
    constexpr u32 in_registers = Convention::register_count;
    // the word offset of each parameter on the stack, and behind them the number of all words
    constexpr auto offsets = [] {
        std::array<u32, sizeof...(Parameters) + 1> result{};
        u32 position = 0;
        ((result[index] = position, position += index < in_registers ? 0 : word_count<Parameters>()), ...);
        result[sizeof...(Parameters)] = position;
        return result;
    }();
    const u32* const stack = host<const u32>(g_esp + 4);
    const auto argument = [&]<std::size_t i, class T>() -> T {
        if constexpr (i < in_registers) {
            return receive_register<T>(Convention::sources[i]);
        } else {
            return receive<T>(stack + offsets[i]);
        }
    };
    // The braces keep the order in which registers are taken.
    std::tuple<Parameters...> arguments{argument.template operator()<index, Parameters>()...};
    if constexpr (std::is_void_v<Result>) {
        std::apply(function, arguments);
    } else {
        give_result<Result>(std::apply(function, arguments));
    }
    if constexpr (requires { Convention::returned_argument; }) {
        g_eax = stack[offsets[Convention::returned_argument]];
    }
    g_esp += 4 + (Convention::callee_removes_arguments ? 4 * offsets[sizeof...(Parameters)] : 0);
}

template <class Result, class... Parameters>
consteval std::size_t parameter_count(Result (*)(Parameters...)) {
    return sizeof...(Parameters);
}

/// Runs a C++ function for a caller that has prepared the guest's registers and stack.
template <auto function, class Convention>
void enter() {
    enter_with<Convention>(function, std::make_index_sequence<parameter_count(function)>());
}

/// Puts a copy of host data on the guest's stack; returns its guest address.
template <class T>
u32 lend(const T& object) {
    constexpr u32 alignment = sizeof(T) >= 16 ? 16 : 4;
    g_esp = (g_esp - static_cast<u32>(sizeof(T))) & ~(alignment - 1);
    std::memcpy(host(g_esp), &object, sizeof(T));
    return g_esp;
}

/// An argument on its way to the guest.
template <class T>
struct Sent {
    u32 words[word_count<T>() ? word_count<T>() : 1];

    explicit Sent(T value) {
        if constexpr (sizeof(T) < 4) {
            words[0] = static_cast<u32>(value);
        } else {
            std::memcpy(words, &value, sizeof(T));
        }
    }
};

template <class T>
requires is_address<T>
struct Sent<T> {
    using Object = std::remove_pointer_t<std::remove_reference_t<T>>;

    u32 words[1];
    Object* lent = nullptr;

    explicit Sent(T value) {
        Object* object;
        if constexpr (std::is_pointer_v<T>) {
            object = value;
        } else {
            object = &value;
        }
        if (!object || is_guest(object)) {
            words[0] = object ? address_of(object) : 0;
        } else {
            words[0] = lend(*object);
            lent = object;
        }
    }

    ~Sent() {
        if constexpr (!std::is_const_v<Object>) {
            if (lent) {
                std::memcpy(lent, host(words[0]), sizeof(Object));
            }
        }
    }
};

template <class T>
void send_register(Register target, const Sent<T>& argument) {
    if constexpr (is_float<T>) {
        T value;
        std::memcpy(&value, argument.words, sizeof(T));
        target == XMM0 ? processor_set_xmm0(static_cast<f32>(value)) : x87_push(value);
    } else {
        general_register(target) = argument.words[0];
    }
}

/// Puts the arguments where the called function looks for them.
template <class Convention, class... Parameters, std::size_t... index>
void send(const std::tuple<Sent<Parameters>...>& arguments, std::index_sequence<index...>) {
    constexpr u32 in_registers = Convention::register_count;
    g_esp -= 4 * ((index < in_registers ? 0 : word_count<Parameters>()) + ... + 0);
    u32* place = host<u32>(g_esp);
    [[maybe_unused]] const auto send_one = [&]<std::size_t i, class T>(const Sent<T>& argument) {
        if constexpr (i < in_registers) {
            send_register(Convention::sources[i], argument);
        } else {
            std::memcpy(place, argument.words, 4 * word_count<T>());
            place += word_count<T>();
        }
    };
    (send_one.template operator()<index>(std::get<index>(arguments)), ...);
}

/// Calls the function at a guest address; `enter_target` is enter_address or enter_indirect.
template <class Convention, class Result, class... Parameters>
Result call(void (*enter_target)(u32 target), u32 target, std::type_identity_t<Parameters>... arguments) {
    const u32 stack = g_esp;
    const std::array kept{g_ebx, g_esi, g_edi, g_ebp};
    const std::tuple<Sent<Parameters>...> sent{static_cast<Parameters>(arguments)...};
    send<Convention>(sent, std::index_sequence_for<Parameters...>());
    g_esp -= 4;
    *host<u32>(g_esp) = return_trap;
    enter_target(target);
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
