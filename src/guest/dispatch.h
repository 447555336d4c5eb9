// The way from a guest address to the function behind it, for calls in every direction.
//
// A C++ function enters the table when the program starts (see GUEST_FUNCTION). An address in the title's
// code without one is run by the processor for original code. Kernel exports are known by synthetic
// addresses that the title finds in its import slots.
#pragma once

#include <span>

#include "guest/memory.h"
#include "guest/types.h"

/// A C++ function as the guest calls it: arguments, result and return address are in the guest's registers and stack.
struct HostFunction {
    void (*enter)(const void* function) = nullptr;  // one for all functions of a signature
    const void* function = nullptr;

    void operator()() const { enter(function); }
    explicit operator bool() const { return enter; }
};

// The addresses between which every title has its code.
inline constexpr u32 title_code_begin = 0x11000;
inline constexpr u32 title_code_end = 0x1FA42C;

/// The C++ function at a guest address, if there is one.
HostFunction recomp_lookup(u32 address);

/// The kernel's dispatcher for a synthetic address, which notes the import slot for it; else null.
HostFunction recomp_lookup_kernel(u32 address);
extern constinit thread_local u32 g_kernel_dispatch_slot;
inline HostFunction kernel_thunk_dispatch;                   // set when the kernel starts
inline const char* (*kernel_slot_name)(u32 slot) = nullptr;  // the same; null for a slot without a name

/// Reports a call through an address where no function is.
void recomp_icall_fail_log(u32 address);
/// The same for an address outside the title's code: a null or wild pointer, reported ever more rarely.
void recomp_icall_not_code_log(u32 address);

// The thread's most recent indirect calls, for reports.
extern constinit thread_local u32 g_icall_trace[16];
extern constinit thread_local u32 g_icall_trace_idx;
extern constinit thread_local u64 g_icall_count;

// The loaded title: its code and its whole image, ends excluded; 0 until there is one.
inline u32 g_xbox_code_lo, g_xbox_code_hi;
inline u32 g_xbox_image_lo, g_xbox_image_hi;

namespace guest {

/// A C++ function bound to its guest address. The alignment is its size: the linker must not leave gaps between them.
struct alignas(64) Binding {
    u32 address;
    const char* name;
    HostFunction entry;
    const void* function;
    const char* file = "";  // where the binding stands, from src on
    u32 words_removed = 0;  // from the stack, besides the return address
};

/// All functions that the program binds.
std::span<const Binding> bindings();

/// Binds one more for a while, as tests do; it must stay where it is until `unbind`.
void bind(const Binding& binding);
void unbind(const Binding& binding);

/// Gives a function that the game does not have an address of its own, so that the title's memory can point to it.
u32 add_function(const char* name, HostFunction entry, const void* function);

/// How many functions the image runs itself, though there are substitutes for them.
u32 count_functions_of_image();

/// Binds the substitutes of all functions that the image has no code for. Run when an image has been loaded.
void choose_substitutes();

/// Leaves a bound function to the image's own code, or gives it back to C++. Its address stays known, since records
/// hold it. Returns false when the image has no code for it.
bool leave_to_image(const Binding& binding, bool is_left);

/// The binding of an address, or null.
const Binding* find_binding(u32 address);

/// The guest address of a bound C++ function. Ends the program when it has none: no title code could call it.
u32 address_of_function(const void* function);

/// Where a function begins with this byte, the image is not the game's and has no code for it: a call does nothing and
/// returns 0, and the log names the address once.
inline constexpr u8 missing_function = 0xF1;

/// Whether original code runs when an address is called: no C++ function is bound there.
bool has_original_code(u32 address);

/// Enters the function at an address: C++, kernel or original code.
void enter_address(u32 target);

/// The same for an address that comes from the title's data: traced, and checked before it is used.
void enter_indirect(u32 target);

/// Notes an indirect call in the trace.
inline void trace_indirect(u32 target) {
    g_icall_trace[g_icall_trace_idx++ % 16] = target;
    ++g_icall_count;
}

/// The address in a name like sub_0016BE50.
consteval u32 address_in_name(const char* name) {
    u32 address = 0;
    for (const char* digit = name + 4; *digit; ++digit) {
        const char c = *digit;
        if (!((c >= '0' && c <= '9') || (c >= 'A' && c <= 'F'))) {
            throw "a guest function is named sub_ and eight upper-case hexadecimal digits";
        }
        address = address * 16 + static_cast<u32>(c <= '9' ? c - '0' : c - 'A' + 10);
    }
    if (address < title_code_begin || address >= title_code_end) {
        throw "no function of the title can have this address";
    }
    return address;
}

}  // namespace guest
