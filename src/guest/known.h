// What only the title's image knows: numbers and texts, each with its address and what the sample has there.
//
//   constexpr Number bar_width{0x1FAB24, 256};
//   resource_acquire_idle(Text{0x1FAB04, "bar.tga"});
//
// The program always reads the image. The value tells readers what kind of thing this is, and sample/list_names puts it
// into the sample: the game's own may be another.
#pragma once

#include "guest/pointer.h"

/// It reads as an f64, so that an expression with it is rounded once, where its result is stored.
class Number {
  public:
    u32 address;

    constexpr explicit Number(u32 image_address, f64 /* in the sample */) : address(image_address) {}

    operator f64() const { return *guest::host<const f32>(address); }
    constexpr operator Ptr<const f32>() const { return Ptr<const f32>{address}; }
};

using Text = Ptr<char>;
