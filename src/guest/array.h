// Array<T, length>: an array that lies in the title's image, by its address.
#pragma once

#include <cstdlib>
#include <span>

#include "guest/pointer.h"

template <class T, u32 length>
class Array {
  public:
    u32 address;

    constexpr explicit Array(u32 image_address) : address(image_address) {}

    /// Signed, as most counts of the title are.
    static constexpr s32 size() { return length; }

    Pointed<T> operator[](std::ptrdiff_t index) const {
        expect(index >= 0 && index < size());
        return Ptr<T>{address}[index];
    }
    T* begin() const { return guest::host<T>(address); }
    T* end() const { return begin() + length; }

    /// The first elements, as many as are in use.
    std::span<T> first(std::size_t count) const {
        expect(count <= length);
        return {begin(), count};
    }

    template <class U>
    requires std::is_convertible_v<T*, U*>
    constexpr operator Ptr<U>() const { return Ptr<U>{address}; }
    constexpr Ptr<T> operator+(std::ptrdiff_t index) const { return Ptr<T>{address} + index; }

  private:
    /// The build for the sanitizers ends where an index lies outside.
    static void expect([[maybe_unused]] bool is_inside) {
#ifdef __SANITIZE_ADDRESS__
        if (!is_inside) {
            std::abort();
        }
#endif
    }
};
