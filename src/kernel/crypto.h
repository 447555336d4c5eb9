// Digests by which the title signs what it saves.
#pragma once

#include <array>
#include <span>

#include "runtime/sha1.h"

namespace kernel {

using Digest = std::array<u8, 20>;

/// The SHA-1 digest of data under a key (HMAC): Signature s(key); s.add(data); s.digest()
class Signature {
  public:
    explicit Signature(std::span<const u8> key);

    void add(std::span<const u8> data) { inner_.add(data); }

    /// The digest of all that was added. Ends the object's use.
    Digest digest();

  private:
    runtime::Sha1 inner_, outer_;
};

}  // namespace kernel
