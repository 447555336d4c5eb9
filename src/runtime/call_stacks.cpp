// Walks the call stacks of the host and of the guest, and finds the names of the functions there.
#include "runtime/call_stacks.h"

#include <backtrace.h>
#include <unistd.h>

#include <algorithm>
#include <cctype>
#include <cerrno>
#include <cstdarg>
#include <cstdio>
#include <span>

#include "guest/dispatch.h"
#include "guest/machine_code.h"
#include "guest/memory.h"
#include "guest/processor.h"
#include "guest/registers.h"

namespace runtime {

namespace {

// Turns the state of a stopped thread into text. print formats on the stack and calls write
// directly, since the interrupted thread may hold a stream's lock. The host's side first collects
// up to 64 addresses through libbacktrace, then names them by debug information, failing that by
// the symbol table, failing that as bare numbers. The guest's side follows no frame pointers: it
// reads words upwards from g_esp and keeps those that guest::call_before takes for return
// addresses, and the trap that marks a call from C++. prepare_call_stacks has to run before,
// because the host's walk uses the state that it stores.
constexpr int most_calls = 64;
constexpr u32 most_stack_words = 4096;  // searched for return addresses of the guest

backtrace_state* symbols = nullptr;

void ignore_error(void*, const char*, int) {}

/// A C++ symbol with its scopes, but without parameters: title::heap_allocate. Others stay as they are.
struct ReadableName {
    char text[128] = {};

    explicit ReadableName(const char* symbol) {
        std::size_t length = 0;
        const auto add = [&](const char* part, std::size_t size) {
            // Keeps the last byte zero, so that longer names are cut at 127 characters.
            size = std::min(size, sizeof(text) - 1 - length);
            std::copy_n(part, size, text + length);
            length += size;
        };
        const char* place = symbol;
        if (place[0] == '_' && place[1] == 'Z') {
            place += 2;
            while (*place == 'N' || *place == 'K' || *place == 'L') {
                ++place;
            }
            // Each number is the length of the name behind it:
            // _ZN7runtime12_GLOBAL__N_19note_callEPvm becomes runtime::note_call, as the 12
            // characters of the unnamed scope are passed over and E ends the loop.
            while (std::isdigit(static_cast<unsigned char>(*place))) {
                std::size_t size = 0;
                while (std::isdigit(static_cast<unsigned char>(*place))) {
                    size = size * 10 + static_cast<std::size_t>(*place++ - '0');
                }
                // A number beyond the rest of the symbol must not lead past its terminator.
                size = std::min(size, std::char_traits<char>::length(place));
                if (*place != '_') {  // else an unnamed scope
                    add("::", length ? 2 : 0);
                    add(place, size);
                }
                place += size;
            }
        }
        // Symbols without a length at this place, such as main or _ZSt9terminatev, are kept whole.
        if (length == 0) {
            add(symbol, std::char_traits<char>::length(symbol));
        }
    }
};

struct HostCalls {
    uintptr_t addresses[most_calls];
    int count = 0;
};

int note_call(void* data, uintptr_t address) {
    HostCalls& calls = *static_cast<HostCalls*>(data);
    if (address == ~uintptr_t{0}) {  // the end
        return 1;
    }
    calls.addresses[calls.count++] = address;
    // Anything but 0 ends the walk, so a 65th address is never stored.
    return calls.count == most_calls;
}

struct HostCallPrinter {
    int file;
    bool is_named;
};

int print_call(void* data, uintptr_t, const char* path, int line, const char* function) {
    HostCallPrinter& printer = *static_cast<HostCallPrinter*>(data);
    if (function) {
        print(printer.file, "  %s", ReadableName(function).text);
        if (path) {
            print(printer.file, " (%s:%d)\n", path, line);
        } else {
            print(printer.file, "\n");
        }
        printer.is_named = true;
    }
    // Zero asks for more: one address stands for several calls where functions were inlined.
    return 0;
}

void print_symbol(void* data, uintptr_t address, const char* symbol, uintptr_t begin, uintptr_t) {
    HostCallPrinter& printer = *static_cast<HostCallPrinter*>(data);
    if (symbol) {
        print(printer.file, "  %s +0x%lx\n", ReadableName(symbol).text, static_cast<unsigned long>(address - begin));
        printer.is_named = true;
    }
}

void write_host_calls(int file, const void* instruction) {
    HostCalls calls;
    // The 1 leaves out this function's own frame.
    backtrace_simple(symbols, 1, note_call, ignore_error, &calls);
    // What lies above the instruction is the report's own.
    const std::span<const uintptr_t> all(calls.addresses, static_cast<std::size_t>(calls.count));
    // Without a match, as for a null instruction, the whole list is printed.
    const auto begin = std::ranges::find(all, reinterpret_cast<uintptr_t>(instruction));
    for (const uintptr_t call : begin == all.end() ? all : std::span(begin, all.end())) {
        HostCallPrinter printer{file, false};
        backtrace_pcinfo(symbols, call, print_call, ignore_error, &printer);
        if (!printer.is_named) {
            backtrace_syminfo(symbols, call, print_symbol, ignore_error, &printer);
        }
        if (!printer.is_named) {
            print(file, "  0x%lx\n", static_cast<unsigned long>(call));
        }
    }
}

void print_guest_function(int file, u32 address) {
    const guest::Binding* binding = guest::find_binding(address);
    const char* name = binding ? binding->name : nullptr;
    const u32 slot = (address - guest::trap_page) / 4;
    // Below the trap page the subtraction has wrapped round, hence the test of the address itself.
    // A slot takes 4 bytes, so trap_page + 8 is slot 2.
    if (address >= guest::trap_page && slot < guest::kernel_slot_count && kernel_slot_name) {
        name = kernel_slot_name(slot);
    }
    if (name) {
        print(file, "%s", name);
    } else {
        print(file, "sub_%08X", address);
    }
}

void write_registers(int file) {
    print(file,
          "Guest registers\n"
          "  eax %08X  ecx %08X  edx %08X  ebx %08X\n"
          "  esp %08X  ebp %08X  esi %08X  edi %08X  fs at %08X\n",
          g_eax, g_ecx, g_edx, g_ebx, g_esp, g_ebp, g_esi, g_edi, g_fs_base);
}

void write_indirect_calls(int file) {
    print(file, "Recent indirect calls, latest first, of %llu\n", static_cast<unsigned long long>(g_icall_count));
    for (u32 i = 1; i <= 16; ++i) {
        // The trace is a ring of 16: with the index at 0, i = 1 wraps round to entry 15. Entries
        // of zero are passed over.
        if (const u32 target = g_icall_trace[(g_icall_trace_idx - i) % 16]) {
            print(file, "  0x%08X ", target);
            print_guest_function(file, target);
            print(file, "\n");
        }
    }
}

}  // namespace

void print(int file, const char* format, ...) {
    char text[1024];
    va_list arguments;
    va_start(arguments, format);
    const int length = std::vsnprintf(text, sizeof(text), format, arguments);
    va_end(arguments);
    const char* rest = text;
    // vsnprintf returns the length that the whole text would have: 1,500 becomes 1,023 here, and a
    // negative result, an error, writes nothing.
    const char* const end = text + std::clamp<int>(length, 0, sizeof(text) - 1);
    while (rest != end) {
        const ssize_t written = write(file, rest, static_cast<std::size_t>(end - rest));
        if (written < 0 && errno != EINTR) {
            return;
        }
        // A write may take only a part of the text. An interrupted one returns -1 and is tried
        // again from the same place.
        rest += std::max<ssize_t>(written, 0);
    }
}

void write_call_stacks(int file, const void* instruction) {
    if (const u32 place = guest::interrupted_original()) {
        print(file, "In the title's code at 0x%08X\n", place);
    }
    // Without a guest stack pointer there is nothing to scan. The host's walk comes last, so that
    // a fault in it leaves the guest's part in the file.
    if (g_esp) {
        write_registers(file);
        print(file, "Guest call stack, latest first\n");
        write_guest_calls(file, most_calls);
        write_indirect_calls(file);
    }
    print(file, "Host call stack, latest first\n");
    write_host_calls(file, instruction);
}

void write_guest_calls(int file, int most) {
    // 4,096 words are 16 KiB of stack. Every word counts towards that limit, but only calls that
    // are found count towards the other.
    for (u32 i = 0; i < most_stack_words && most > 0; ++i) {
        const u32 place = g_esp + 4 * i;
        if (!guest::memory_is_mapped(place, 4)) {
            return;
        }
        const u32 word = *guest::host<u32>(place);
        const guest::CallSite site = guest::call_before(word);
        // The test sees only the word's value, so a return address left over from an earlier call
        // is listed too.
        if (!site.is_call && word != guest::return_trap) {
            continue;
        }
        --most;
        if (word == guest::return_trap) {
            print(file, "  C++ called the title\n");
        } else if (site.target) {
            print(file, "  0x%08X called ", word);
            print_guest_function(file, site.target);
            print(file, "\n");
        } else {
            print(file, "  0x%08X called through a pointer\n", word);
        }
    }
}

void write_exception_handler(int file) {
    // FS leads to the innermost one: the address of the next, then of its code. The list ends with -1.
    if (!g_fs_base || !guest::memory_is_mapped(g_fs_base, 4)) {
        return;
    }
    // Both words of the record must be mapped before its second is read, or the report itself
    // would fault.
    if (const u32 innermost = *guest::host<u32>(g_fs_base); innermost && guest::memory_is_mapped(innermost, 8)) {
        print(file, "The title has a handler for exceptions at 0x%08X, which does not run here\n",
              guest::host<u32>(innermost)[1]);
    }
}

void prepare_call_stacks() {
    // Later calls keep the first state, since libbacktrace has no way to free one.
    if (!symbols) {
        symbols = backtrace_create_state(nullptr, 1, ignore_error, nullptr);
    }
}

}  // namespace runtime
