// The kernel's digests (SHA-1, HMAC) and its stream cipher (RC4).
#include "kernel/crypto.h"

#include <new>

#include "kernel/exports.h"
#include "runtime/sha1.h"

namespace kernel {

using runtime::Sha1;

// Hashes and encrypts with all progress held in state objects, so that data may come in pieces.
// Signature feeds a masked copy of the key to two SHA-1 states; add() extends the inner one, and
// digest() closes it and hashes its result into the outer. The XcSHA calls do the same for one
// plain state, in the order init, update, final. XcRC4Key must fill a cipher before XcRC4Crypt
// uses it, and consecutive crypt calls continue one stream.
Signature::Signature(std::span<const u8> key) {
    std::array<u8, 64> block{};
    // A key of 64 bytes is used as it is; one of 65 shrinks to its 20-byte digest. The rest of the
    // block stays zero.
    if (key.size() > block.size()) {
        Sha1 shortened;
        shortened.add(key);
        const Digest digest = shortened.digest();
        std::copy(digest.begin(), digest.end(), block.begin());
    } else {
        std::copy(key.begin(), key.end(), block.begin());
    }
    const auto add_masked = [&](Sha1& sha, u8 mask) {
        std::array<u8, 64> masked = block;
        std::for_each(masked.begin(), masked.end(), [=](u8& byte) { byte ^= mask; });
        sha.add(masked);
    };
    add_masked(inner_, 0x36);
    add_masked(outer_, 0x5C);
}

Digest Signature::digest() {
    outer_.add(inner_.digest());
    return outer_.digest();
}

// A digest in progress lies in the title's memory, in a block of 116 bytes.
static_assert(sizeof(Sha1) <= 116 && std::is_trivially_copyable_v<Sha1>);

static void XcSHAInit(u8* state) {
    new (state) Sha1;
}
KERNEL_FUNCTION(335, XcSHAInit)

static void XcSHAUpdate(Sha1& state, const u8* data, u32 size) {
    state.add({data, size});
}
KERNEL_FUNCTION(336, XcSHAUpdate)

static void XcSHAFinal(Sha1& state, Digest& out) {
    out = state.digest();
}
KERNEL_FUNCTION(337, XcSHAFinal)

static void XcHMAC(const u8* key, u32 key_size, const u8* data, u32 size, const u8* more_data, u32 more_size,
                   Digest& out) {
    Signature signature({key, key_size});
    signature.add({data, size});
    signature.add({more_data, more_size});
    out = signature.digest();
}
KERNEL_FUNCTION(340, XcHMAC)

struct StreamCipher {
    u8 bytes[256];
    u8 i, j;
};

static void XcRC4Key(StreamCipher& cipher, u32 key_size, const u8* key) {
    for (u32 i = 0; i < 256; ++i) {
        cipher.bytes[i] = static_cast<u8>(i);
    }
    u8 j = 0;
    // Short keys repeat: with 5 bytes, i = 7 uses key[2]. The size test keeps the remainder from
    // dividing by zero.
    for (u32 i = 0; key_size != 0 && i < 256; ++i) {
        j = static_cast<u8>(j + cipher.bytes[i] + key[i % key_size]);
        std::swap(cipher.bytes[i], cipher.bytes[j]);
    }
    cipher.i = cipher.j = 0;
}
KERNEL_FUNCTION(338, XcRC4Key)

static void XcRC4Crypt(StreamCipher& cipher, u32 size, u8* data) {
    for (u32 n = 0; n < size; ++n) {
        // Both indices are bytes and wrap from 255 to 0.
        u8& a = cipher.bytes[++cipher.i];
        cipher.j = static_cast<u8>(cipher.j + a);
        u8& b = cipher.bytes[cipher.j];
        std::swap(a, b);
        data[n] ^= cipher.bytes[static_cast<u8>(a + b)];
    }
}
KERNEL_FUNCTION(339, XcRC4Crypt)

}  // namespace kernel
