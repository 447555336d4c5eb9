// What a level has released, nobody names any more.
//
// Things go while a level goes on: the objects of a sub-level, and the frames of a room that falls asleep. A global
// that names such things says so with `held`, and what releases some has a Release around it. When that ends, each
// word that leads to them becomes null.
#pragma once

#include "guest/guest.h"

namespace title {

/// Surrounds what releases things of a level. They can nest; nothing may be allocated before the outermost one ends.
class Release {
  public:
    Release();
    ~Release();
    Release(const Release&) = delete;
    Release& operator=(const Release&) = delete;
};

/// What a release looks through: a part of the title's data, or the records that a function finds in the heap.
class Holder {
  public:
    Holder(u32 address, u32 size);
    explicit Holder(void (*forget)());
};

/// For such a function: clears the words of a record that lead to what was released.
void forget_released(std::span<Ptr<void>> words);

template <class T>
void forget_released(T& record) {
    forget_released({reinterpret_cast<Ptr<void>*>(&record), sizeof(T) / sizeof(Ptr<void>)});
}

/// The same for a heap block, of which only its user knows what is in it.
void forget_released_in_block(Ptr<void> block);

template <u32 address, u32 size>
inline const Holder holder{address, size};

template <u32 address, u32 count>
struct HeldPlace {
    template <class T>
    constexpr operator Ptr<T>() const {
        (void)&holder<address, count * sizeof(T)>;
        return Ptr<T>{address};
    }
    template <class T, u32 length>
    constexpr operator Array<T, length>() const {
        (void)&holder<address, length * sizeof(T)>;
        return Array<T, length>{address};
    }
};

/// The place of a global that is, or has, pointers to things of a level: Ptr<Ptr<SceneFrame>> name{held<0x342B38>}.
/// A count follows where such a pointer leads to several.
template <u32 address, u32 count = 1>
inline constexpr HeldPlace<address, count> held;

}  // namespace title
