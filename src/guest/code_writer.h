// Writes machine code for the host's processor.
#pragma once

#include <cstring>
#include <initializer_list>
#include <new>
#include <span>

#include "guest/crossing.h"

namespace guest {

class CodeWriter {
  public:
    u8* at = nullptr;

    void bytes(std::span<const u8> code) {
        std::memcpy(at, code.data(), code.size());
        at += code.size();
    }
    void bytes(std::initializer_list<u8> code) { bytes(std::span(code.begin(), code.size())); }
    void word(u32 value) { number(value); }

    template <class T>
    void number(T value) {
        std::memcpy(at, &value, sizeof(value));
        at += sizeof(value);
    }

    /// Goes on anywhere in the host's memory.
    void jump_far(const void* target) {
        bytes({0xFF, 0x25, 0, 0, 0, 0});  // jmp [rip]
        number(target);
    }

    /// Makes a request, which is kept within the code, and goes on behind it.
    template <class T>
    void ask(void (*entry)(), T request) {
        constexpr u32 length = 2 * 12 + 14;
        u8* const place = at + length + (-reinterpret_cast<u64>(at + length) & 7);
        const u64 address = reinterpret_cast<u64>(place);
        for (const u32 half : {0u, 1u}) {
            bytes({0x64, 0xC7, 0x04, 0x25});  // mov dword fs:[guest_request], half of the address
            word(guest_request_place + 4 * half);
            word(static_cast<u32>(address >> 32 * half));
        }
        jump_far(reinterpret_cast<const void*>(entry));
        at = place + sizeof(T);
        request.resume = at;
        new (place) T(request);
    }
};

}  // namespace guest
