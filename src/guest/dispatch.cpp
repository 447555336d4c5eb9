// Finds functions by guest address and keeps the trace of indirect calls.
#include "guest/dispatch.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <deque>
#include <mutex>
#include <unordered_map>
#include <unordered_set>

#include "guest/processor.h"
#include "guest/registers.h"
#include "guest/substitute.h"
#include "guest/unhooked.h"

// Leads a call from a guest address to what runs it, by way of a table with one slot for each byte
// of title code. bind fills the table and a map from C++ functions back to bindings; both keep
// pointers, so a binding must not move. enter_indirect notes the target, sorts out wild pointers
// and passes the rest to enter_address, which tries a C++ binding, a kernel address and original
// code in that order. Whatever is left is logged and completed by skip_call. choose_substitutes
// reads the loaded image, so it has to run after loading.
constinit thread_local u32 g_kernel_dispatch_slot = 0;
constinit thread_local u32 g_icall_trace[16] = {};
constinit thread_local u32 g_icall_trace_idx = 0;
constinit thread_local u64 g_icall_count = 0;

// The linker's names for the ends of the sections that GUEST_FUNCTION and GUEST_SUBSTITUTE fill.
extern const guest::Binding __start_guest_bindings[], __stop_guest_bindings[];
extern const guest::Binding __start_guest_substitutes[], __stop_guest_substitutes[];

namespace guest {

// While this holds an address, has_original_code counts it as original code on this thread even if
// a C++ function is bound there.
constinit thread_local u32 unhooked_address = 0;

namespace {

// One entry for each byte of the title's code: untouched pages of it cost nothing. Functions of our own come behind it.
constexpr u32 own_function_limit = 256;
constinit const Binding* functions[title_code_end - title_code_begin + own_function_limit] = {};

// The map is made on first use, because bind_all fills it before the ordinary static objects of
// the program exist.
std::unordered_map<const void*, const Binding*>& by_function() {
    static std::unordered_map<const void*, const Binding*> map;
    return map;
}

// Before the program's static objects are made: some of them ask for the addresses of functions.
[[gnu::constructor(101)]] void bind_all() {
    std::ranges::for_each(bindings(), bind);
}

/// Completes a call that leads nowhere as a function that returned 0 at once.
void skip_call() {
    g_eax = 0;
    g_esp += 4;
}

/// Other titles than the game lack a hundred of its functions, so these are named on demand only.
void log_missing_function(u32 address) {
    static const bool names_them = std::getenv("RECOMP_ICALL_TRACE") != nullptr;
    static std::mutex mutex;
    static std::unordered_set<u32> missing;
    const std::scoped_lock lock(mutex);
    if (!missing.insert(address).second) {
        return;
    }
    if (names_them) {
        std::fprintf(stderr, "[ICALL] 0x%08X has no C++ body and no code in this title: it does nothing\n", address);
    } else if (missing.size() == 1) {
        std::fputs(
            "[ICALL] this title lacks functions of the game, which do nothing (RECOMP_ICALL_TRACE=1 names them)\n",
            stderr);
    }
}

/// Whether the image has no function at an address of its code.
bool is_missing(u32 address) {
    const u8 first_byte = *host(address);
    return first_byte == missing_function || first_byte == 0;
}

bool is_code(u32 address) {
    return g_xbox_code_hi == 0 || (address >= g_xbox_code_lo && address < g_xbox_code_hi);
}

}  // namespace

std::span<const Binding> bindings() {
    return {__start_guest_bindings, __stop_guest_bindings};
}

std::span<const Binding> substitutes() {
    return {__start_guest_substitutes, __stop_guest_substitutes};
}

void bind(const Binding& binding) {
    functions[binding.address - title_code_begin] = &binding;
    // emplace keeps an older entry: a function bound at a second address is reachable at both, but
    // address_of_function goes on giving the first.
    by_function().emplace(binding.function, &binding);
}

void unbind(const Binding& binding) {
    functions[binding.address - title_code_begin] = nullptr;
    by_function().erase(binding.function);
}

u32 add_function(const char* name, HostFunction entry, const void* function) {
    static std::deque<Binding> own;
    if (const auto found = by_function().find(function); found != by_function().end()) {
        return found->second->address;
    }
    if (own.size() == own_function_limit) {
        std::fprintf(stderr, "[ICALL] no address is left for %s\n", name);
        std::abort();
    }
    // A deque does not move its elements when it grows at the end, which the pointers kept by bind
    // rely on. The first function gets 0x1FA42C, index 0x1E942C in the table, and the next one
    // 0x1FA42D.
    own.push_back({title_code_end + static_cast<u32>(own.size()), name, entry, function});
    bind(own.back());
    return own.back().address;
}

u32 count_functions_of_image() {
    return static_cast<u32>(
        std::ranges::count_if(substitutes(), [](const Binding& own) { return !is_missing(own.address); }));
}

void choose_substitutes() {
    for (const Binding& own : substitutes()) {
        const Binding* bound = find_binding(own.address);
        // A substitute fills only an empty slot, and only its own binding is taken out again, so a
        // function bound by other means survives. After a change of image the same loop corrects
        // both cases.
        if (is_missing(own.address) && !bound) {
            bind(own);
        } else if (!is_missing(own.address) && bound == &own) {
            unbind(own);
        }
    }
}

bool leave_to_image(const Binding& binding, bool is_left) {
    const Binding*& bound = functions[binding.address - title_code_begin];
    if (is_left && !is_missing(binding.address)) {
        // Only the table changes; by_function keeps its entry, so address_of_function still
        // answers. A different binding in the slot is left alone, here and when the function comes
        // back.
        bound = bound == &binding ? nullptr : bound;
        return true;
    }
    bound = bound ? bound : &binding;
    return false;
}

const Binding* find_binding(u32 address) {
    // An address below title_code_begin wraps round to a huge index: 0x10000 gives 0xFFFFF000,
    // which the bound check turns down.
    const u32 index = address - title_code_begin;
    return index < std::size(functions) ? functions[index] : nullptr;
}

u32 address_of_function(const void* function) {
    if (!function) {
        return 0;
    }
    const auto found = by_function().find(function);
    if (found == by_function().end()) {
        std::fprintf(stderr, "[ICALL] a C++ function without GUEST_FUNCTION was given to the title\n");
        std::abort();
    }
    return found->second->address;
}

bool has_original_code(u32 address) {
    return address >= g_xbox_code_lo && address < g_xbox_code_hi &&
           (!find_binding(address) || address == unhooked_address) && *host(address) != missing_function;
}

void enter_address(u32 target) {
    if (const Binding* binding = find_binding(target)) {
        binding->entry();
    } else if (const HostFunction kernel = recomp_lookup_kernel(target)) {
        kernel();
    } else if (has_original_code(target)) {
        run_original(target);
    } else {
        const bool is_missing = target >= g_xbox_code_lo && target < g_xbox_code_hi;
        if (is_missing) {
            log_missing_function(target);
        } else {
            recomp_icall_fail_log(target);
        }
        skip_call();
    }
}

void enter_unhooked(u32 address) {
    if (!is_missing(address)) {
        return run_unhooked(address);
    }
    // The list is searched instead of the table, since the table may hold the very function that
    // the caller wants to bypass.
    const auto substitute = std::ranges::find(substitutes(), address, &Binding::address);
    if (substitute != substitutes().end()) {
        return substitute->entry();
    }
    log_missing_function(address);
    skip_call();
}

void log_unbalanced_stack(u32 function, u32 words, s32 words_left) {
    // Missing functions are passed over: skip_call leaves their arguments on the stack, so the
    // count would say nothing about the declaration.
    if (function < g_xbox_code_lo || function >= g_xbox_code_hi || is_missing(function)) {
        return;
    }
    static std::mutex mutex;
    static std::unordered_set<u32> reported;
    const std::scoped_lock lock(mutex);
    if (reported.insert(function).second) {
        // With 3 words declared and 1 left over, the function took 2; a negative remainder means
        // that it took more than declared.
        std::fprintf(stderr, "[ICALL] 0x%08X takes %d words from the stack, not the %u of its declaration\n", function,
                     static_cast<s32>(words) - words_left, words);
    }
}

void enter_indirect(u32 target) {
    trace_indirect(target);
    // Functions from add_function lie behind the title's code, so is_code alone would refuse them.
    if (target >= trap_page || is_code(target) || find_binding(target)) {
        enter_address(target);
    } else {
        recomp_icall_not_code_log(target);
        skip_call();
    }
}

}  // namespace guest

HostFunction recomp_lookup(u32 address) {
    const guest::Binding* binding = guest::find_binding(address);
    return binding ? binding->entry : HostFunction{};
}

HostFunction recomp_lookup_kernel(u32 address) {
    const u32 offset = address - guest::trap_page;
    if (offset >= 4 * guest::kernel_slot_count || offset % 4 != 0) {
        return {};
    }
    // All exports share one dispatcher, and this slot tells which of them is meant. It belongs to
    // the thread, and the next successful lookup overwrites it, so the call has to follow its own
    // lookup. Offset 8 gives slot 2.
    g_kernel_dispatch_slot = offset / 4;
    return kernel_thunk_dispatch;
}

void recomp_icall_fail_log(u32 address) {
    std::fprintf(stderr, "[ICALL] Failed to resolve VA 0x%08X (total calls: %llu)\n  Recent ICALL targets:\n", address,
                 static_cast<unsigned long long>(g_icall_count));
    for (u32 i = 0; i < 16; ++i) {
        // The index points at the oldest entry once the ring is full, so the list runs from oldest
        // to newest; slots that hold 0 are left out.
        if (const u32 target = g_icall_trace[(g_icall_trace_idx + i) % 16]) {
            std::fprintf(stderr, "    [%2u] 0x%08X\n", i, target);
        }
    }
    std::fflush(stderr);
}

void recomp_icall_not_code_log(u32 address) {
    struct Skipped {
        u32 target;
        u64 count;
        u64 next_report;
    };
    static std::mutex mutex;
    static Skipped table[16];
    static u32 used = 0;

    const std::scoped_lock lock(mutex);
    Skipped* entry = std::find_if(table, table + used, [&](const Skipped& s) { return s.target == address; });
    if (entry == table + used) {
        if (used == std::size(table)) {
            return;
        }
        table[used++] = {address, 0, 1};
    }
    if (++entry->count == entry->next_report) {
        // Reports come at the 1st, 10th, 100th call and so on, separately for each target.
        entry->next_report *= 10;
        std::fprintf(
            stderr,
            "[ICALL] target 0x%08X is not code -- skipped %llu time(s) (null or wild function pointer, at call "
            "#%llu)\n",
            address, static_cast<unsigned long long>(entry->count), static_cast<unsigned long long>(g_icall_count));
    }
}
