// The way between C++ and original code: both run on the same processor, each with its own registers and stack.
#pragma once

#include "guest/registers.h"
#include "guest/types.h"

namespace guest {

/// The general registers, numbered as in machine code, while original code or C++ waits for a Request.
struct WaitingRegisters {
    u64 value[16];
    u64 flags;

    u32 operator[](u32 number) const { return static_cast<u32>(value[number]); }
};

/// Something that an instruction cannot do alone: C++ is called in the middle of the code, which sees no trace of it.
struct Request {
    void (*serve)(const Request& request, WaitingRegisters& registers);
    const u8* resume;  // where the code goes on
};

}  // namespace guest

extern "C" {

// What original code keeps in its vector registers while C++ runs.
extern constinit thread_local f32 guest_vectors[8][4];

// Set by machine code that makes a request.
extern constinit thread_local const guest::Request* guest_request;

// What stands for a device's register while an instruction works on it.
extern constinit thread_local u8 guest_operand[16];

// Where these two lie from the begin of FS on, in every thread.
extern const u32 guest_request_place, guest_operand_place;

/// Runs translated code until it leaves for an address without a translation, which is returned.
u32 guest_enter(const u8* code, u64 memory, const u32* translations, const u8* first_translation);

// Where machine code jumps to. `guest_leave` has the address in r10d; the others serve `guest_request`.
void guest_leave();
void guest_ask_from_original();
void guest_ask_from_cpp();
}
