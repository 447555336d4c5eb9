// Functions of the title: C++ bodies bound to guest addresses, original code called like C++, and the
// function pointers that records hold.
//
//   GUEST_FUNCTION(sub_0016BE50, heap_allocate);             the C++ function takes over from the original
//   Original<void(Ptr<Frame>, bool)> frame_show{0x16B1A0};   a function without a C++ body, called like one
//   Callback<void(Ptr<Effect>)> update;                      a function pointer in a record
//
// Guest addresses lead to either kind, so who calls never needs to know whether a C++ body exists.
#pragma once

#include <tuple>

#include "guest/convention.h"
#include "guest/dispatch.h"
#include "guest/pointer.h"

/// Binds a C++ function, declared before, to the guest address in `entry`'s name. Stands above the function's body.
#define GUEST_FUNCTION(entry, function) GUEST_BIND(entry, function, Cdecl)
#define GUEST_STDCALL(entry, function) GUEST_BIND(entry, function, Stdcall)
#define GUEST_THISCALL(entry, function) GUEST_BIND(entry, function, Thiscall)
/// Title code gets arguments, counted from 0, back as results in eax, ecx and edx; C++ code has no use for them.
#define GUEST_RETURNING(entry, function, ...) GUEST_BIND(entry, function, Returning<Cdecl, __VA_ARGS__>)
/// The first parameters come in registers, the others on the stack. ST1 is named before ST0.
#define GUEST_REGISTERS(entry, function, ...) GUEST_BIND(entry, function, Registers<__VA_ARGS__>)
#define GUEST_REGISTERS_STDCALL(entry, function, ...) GUEST_BIND(entry, function, RegistersStdcall<__VA_ARGS__>)

#define GUEST_BIND(entry, function, ...) GUEST_BIND_THROUGH(entry, function, function, __VA_ARGS__)

/// Title code calls `adapter` where C++ code has `function`. A binding is constant data, which the linker gathers from
/// all files: it costs next to no time to compile.
#define GUEST_BIND_THROUGH(entry, function, adapter, ...)                                                   \
    [[gnu::section("guest_bindings"), gnu::used]] static const guest::Binding entry {                       \
        guest::address_in_name(#entry), #function, GUEST_HOST_FUNCTION(adapter, __VA_ARGS__),               \
            reinterpret_cast<const void*>(&function), __FILE__, guest::words_removed<__VA_ARGS__>(&adapter) \
    }

/// The HostFunction of a C++ function with a calling convention.
#define GUEST_HOST_FUNCTION(function, ...) \
    { guest::entry_for<__VA_ARGS__>(&function), reinterpret_cast<const void*>(&function) }

/// A function of the title that has no C++ body. Text functions take further arguments behind the declared ones.
template <class Signature, class Convention = Cdecl>
class Original;

template <class Result, class... Parameters, class Convention>
class Original<Result(Parameters...), Convention> {
  public:
    u32 address;

    constexpr explicit Original(u32 guest_address) : address(guest_address) {}

    template <class... Further>
    Result operator()(Parameters... arguments, Further... further) const {
        return guest::call<Convention, Result, Parameters..., guest::Promoted<Further>...>(
            guest::enter_address, address, arguments..., further...);
    }
};

namespace guest {

template <class Own, class Declared>
inline constexpr bool is_same_or_derived = std::is_same_v<Own, Declared>;
template <class Own, class Declared>
inline constexpr bool is_same_or_derived<Ptr<Own>, Ptr<Declared>> = std::is_convertible_v<Own*, Declared*>;
template <class Own, class Declared>
inline constexpr bool is_same_or_derived<Own&, Declared&> = std::is_convertible_v<Own*, Declared*>;

template <class OwnTuple, class DeclaredTuple>
inline constexpr bool same_or_derived = false;
template <class... Own, class... Declared>
requires(sizeof...(Own) ==
         sizeof...(Declared)) inline constexpr bool same_or_derived<std::tuple<Own...>, std::tuple<Declared...>> =
    (is_same_or_derived<Own, Declared> && ...);

}  // namespace guest

/// A function pointer as the title's records hold it. Calling an address that is no function is logged and returns 0.
template <class Signature, class Convention = Cdecl>
class Callback;

template <class Result, class... Parameters, class Convention>
class Callback<Result(Parameters...), Convention> {
  public:
    u32 address = 0;

    constexpr Callback() = default;
    constexpr Callback(std::nullptr_t) : address(0) {}
    constexpr explicit Callback(u32 guest_address) : address(guest_address) {}
    constexpr Callback(const Original<Result(Parameters...), Convention>& original) : address(original.address) {}
    /// The function may take a derived record where the callback has its base, since it is set for that record only.
    template <class... Own>
    requires guest::same_or_derived<std::tuple<Own...>, std::tuple<Parameters...>> Callback(Result (*function)(Own...))
        : address(guest::address_of_function(reinterpret_cast<const void*>(function))) {}

    Result operator()(Parameters... arguments) const {
        return guest::call<Convention, Result, Parameters...>(guest::enter_indirect, address, arguments...);
    }

    constexpr explicit operator bool() const { return address != 0; }
    friend bool operator==(Callback a, Callback b) { return a.address == b.address; }
};

/// A function pointer whose signature is not settled: give it one to call it, `slot.as<void(u32)>()(5)`.
class AnyCallback {
  public:
    u32 address = 0;

    constexpr AnyCallback() = default;
    constexpr AnyCallback(std::nullptr_t) : address(0) {}
    constexpr explicit AnyCallback(u32 guest_address) : address(guest_address) {}
    template <class Signature, class Convention>
    constexpr AnyCallback(Callback<Signature, Convention> callback) : address(callback.address) {}
    template <class Signature, class Convention>
    constexpr AnyCallback(const Original<Signature, Convention>& original) : address(original.address) {}
    template <class Result, class... Parameters>
    AnyCallback(Result (*function)(Parameters...))
        : address(guest::address_of_function(reinterpret_cast<const void*>(function))) {}

    template <class Signature, class Convention = Cdecl>
    constexpr Callback<Signature, Convention> as() const {
        return Callback<Signature, Convention>{address};
    }

    constexpr explicit operator bool() const { return address != 0; }
    friend bool operator==(AnyCallback a, AnyCallback b) { return a.address == b.address; }
};
