// Ptr<T>: a pointer as the title's records hold it, a 32-bit guest address that behaves like a T*; and spans over the
// arrays that such pointers lead to.
#pragma once

#include <compare>
#include <cstddef>
#include <cstdlib>
#include <span>
#include <type_traits>

#include "guest/memory.h"
#include "guest/types.h"

/// What a pointer gives when it is read: the object itself. A number that only the image knows (const f32) is an f64
/// instead, so that an expression with it is rounded once, where its result is stored.
template <class T>
using Pointed = std::conditional_t<std::is_same_v<T, const f32>, f64, std::add_lvalue_reference_t<T>>;

template <class T>
class Ptr {
  public:
    u32 address = 0;

    constexpr Ptr() = default;
    constexpr Ptr(std::nullptr_t) : address(0) {}
    constexpr explicit Ptr(u32 guest_address) : address(guest_address) {}
    /// A text of the image, with what the sample has there: see guest/known.h.
    constexpr explicit Ptr(u32 guest_address, const char*) requires std::is_same_v<T, char> : address(guest_address) {}
    template <class U>
    requires std::is_convertible_v<U*, T*>
    constexpr Ptr(Ptr<U> other) : address(other.address) {}

    /// The pointer to an object that lies in guest memory. For others there is GuestLocal.
    template <class U>
    requires std::is_convertible_v<U*, T*>
    static Ptr of(U& object) {
        if (!guest::is_guest(&object)) {
            std::abort();
        }
        return Ptr{guest::address_of(&object)};
    }

    /// The same address as a pointer to something else.
    template <class U>
    constexpr Ptr<U> as() const {
        return Ptr<U>{address};
    }

    /// The native pointer; null for a null pointer.
    T* get() const { return address ? guest::host<T>(address) : nullptr; }

    // Guest address 0 is readable memory: a null pointer reads what lies there and does not trap.
    Pointed<T> operator*() const { return *guest::host<T>(address); }
    T* operator->() const { return guest::host<T>(address); }
    Pointed<T> operator[](std::ptrdiff_t index) const { return *(*this + index); }

    constexpr explicit operator bool() const { return address != 0; }

    constexpr Ptr operator+(std::ptrdiff_t count) const { return Ptr{address + static_cast<u32>(count * sizeof(T))}; }
    constexpr Ptr operator-(std::ptrdiff_t count) const { return *this + -count; }
    constexpr std::ptrdiff_t operator-(Ptr other) const {
        return static_cast<s32>(address - other.address) / static_cast<std::ptrdiff_t>(sizeof(T));
    }
    constexpr Ptr& operator+=(std::ptrdiff_t count) { return *this = *this + count; }
    constexpr Ptr& operator-=(std::ptrdiff_t count) { return *this = *this - count; }
    constexpr Ptr& operator++() { return *this += 1; }
    constexpr Ptr& operator--() { return *this -= 1; }
    constexpr Ptr operator++(int) {
        const Ptr before = *this;
        ++*this;
        return before;
    }
    constexpr Ptr operator--(int) {
        const Ptr before = *this;
        --*this;
        return before;
    }

    constexpr auto operator<=>(const Ptr&) const = default;
    constexpr bool operator==(const Ptr&) const = default;
    constexpr bool operator==(std::nullptr_t) const { return address == 0; }
};

/// The elements of an array in guest memory; none when there is no array.
template <class T>
std::span<T> items(Ptr<T> first, std::size_t count) {
    return {first.get(), first ? count : 0};
}
