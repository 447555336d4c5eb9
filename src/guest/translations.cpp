// Keeps the tables of translated code.
#include "guest/translations.h"

#include <sys/mman.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <map>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "guest/dispatch.h"
#include "guest/memory.h"
#include "guest/translator.h"
#include "guest/unhooked.h"
#include "platform/message_box.h"

namespace guest {

namespace {

// All code ever translated lies in one piece. It begins with the way to addresses that are new.
constexpr u64 room_for_code = 1 << 30;
u8* first_code;
CodeWriter out;
const u8* leave;

// For each guest address the distance of its translation from `first_code`, which translated code follows by itself.
// Only where code can be is there memory behind it; who jumps elsewhere ends in a fault.
constexpr u64 size_of_ways = sizeof(u32) << 32;
u32* ways;

// The same in the other direction, in order of the translations.
struct Place {
    u32 translation;
    u32 original : 21;
    s32 stack_move : 11;
};
static_assert(title_code_end < 1 << 21 && longest_stack_move < 1 << 10);
std::vector<Place> places;

// For each guest address where jumps within the code lead to. The title's stack pointer may be away from rsp there, but
// never for who takes a way.
Place* entrances;

// Code that stands as it was loaded is translated for good. What the title itself has written may change again: there
// is never a way to it, so that it is compared whenever it is entered.
struct WrittenCode {
    const u8* translation;
    std::vector<CodeRange> ranges;
    std::vector<u8> bytes;
};
std::unordered_map<u32, WrittenCode> written_code;
u8 loaded_code[title_code_end];

// Calls of functions that are not translated for good yet.
std::multimap<u32, u8*> open_calls;

// Functions that a C++ function stands before. The ways to them lead to that.
std::unordered_map<u32, const u8*> unhooked_code;

u32 distance(const void* code) {
    return static_cast<u32>(static_cast<const u8*>(code) - first_code);
}

template <class T>
T* reserve(u64 size, int protection) {
    void* const memory = mmap(nullptr, size, protection, MAP_PRIVATE | MAP_ANONYMOUS | MAP_NORESERVE, -1, 0);
    if (memory == MAP_FAILED) {
        const std::string message =
            std::string("The game's code needs memory that it may write and run, which this system refuses: ") +
            std::strerror(errno) + ".";
        std::fprintf(stderr, "[BOOT] %s\n", message.c_str());
        platform::show_message("Velkin Run", message.c_str());
        std::exit(1);
    }
    return static_cast<T*>(memory);
}

void create() {
    first_code = reserve<u8>(room_for_code, PROT_READ | PROT_WRITE | PROT_EXEC);
    ways = reserve<u32>(size_of_ways, PROT_NONE);
    mprotect(ways, sizeof(u32) * title_code_end, PROT_READ | PROT_WRITE);
    mprotect(ways + trap_page, sizeof(u32) * page_size, PROT_READ | PROT_WRITE);
    entrances = reserve<Place>(sizeof(Place) * title_code_end, PROT_READ | PROT_WRITE);
}

/// Serves translated code that goes to the address in r10 without knowing a way: r11 receives where it goes on.
void find_way(const Request&, WaitingRegisters& registers) {
    const u32 target = registers[10];
    const u8* way = leave;
    if (has_original_code(target)) {
        way = translation_of(target);
    } else {
        ways[target] = distance(leave);
    }
    registers.value[11] = reinterpret_cast<u64>(way);
}

bool is_as_loaded(CodeRange range) {
    return std::equal(host(range.begin), host(range.end), loaded_code + range.begin);
}

/// What an instruction of the host belongs to; all 0 when that is no translated code.
Place place_of(const void* instruction) {
    // Another thread may be adding places, unless the instruction is translated code, which has the turn.
    const u64 translation = static_cast<u64>(static_cast<const u8*>(instruction) - first_code);
    if (translation >= distance(out.at) || places.empty() || translation < places.front().translation) {
        return {};
    }
    return std::ranges::upper_bound(places, translation, {}, &Place::translation)[-1];
}

/// Leads the calls of functions in a range past the table, as far as these are translated for good.
void connect_calls(CodeRange functions) {
    for (auto call = open_calls.lower_bound(functions.begin);
         call != open_calls.end() && call->first < functions.end;) {
        const auto [function, place] = *call;
        if (ways[function]) {
            const u32 length = ways[function] - distance(place + sizeof(length));
            std::memcpy(place, &length, sizeof(length));
            call = open_calls.erase(call);
        } else {
            ++call;
        }
    }
}

std::vector<u8> read(const std::vector<CodeRange>& ranges) {
    std::vector<u8> bytes;
    for (const CodeRange range : ranges) {
        bytes.insert(bytes.end(), host(range.begin), host(range.end));
    }
    return bytes;
}

}  // namespace

const u8* translation_of(u32 address) {
    if (!ways) {
        forget_translations();
    }
    if (ways[address]) {
        return first_code + ways[address];
    }
    const auto known = written_code.find(address);
    if (known != written_code.end() && known->second.bytes == read(known->second.ranges)) {
        return known->second.translation;
    }
    const auto [ranges, calls] = translate(address);
    const u8* const translation = first_code + ways[address];
    if (!std::ranges::all_of(ranges, is_as_loaded)) {
        for (const CodeRange range : ranges) {
            std::fill(ways + range.begin, ways + range.end, 0);
            std::fill(entrances + range.begin, entrances + range.end, Place{});
        }
        written_code[address] = {translation, ranges, read(ranges)};
    }
    std::ranges::for_each(ranges, connect_calls);
    for (const DirectCall& call : calls) {
        open_calls.emplace(call.function, call.distance);
        connect_calls({call.function, call.function + 1});
    }
    return translation;
}

const u8* unhooked_translation_of(u32 address) {
    if (!ways) {
        forget_translations();
    }
    const u8*& known = unhooked_code[address];
    if (!known) {
        const u32 usual_way = std::exchange(ways[address], 0);
        entrances[address] = {};
        unhooked_address = address;
        known = translation_of(address);
        unhooked_address = 0;
        ways[address] = usual_way;
    }
    return known;
}

u32 run_translation(const u8* code) {
    return guest_enter(code, base, ways, first_code);
}

void forget_translations() {
    if (!ways) {
        create();
    }
    madvise(ways, sizeof(u32) * title_code_end, MADV_DONTNEED);
    madvise(entrances, sizeof(Place) * title_code_end, MADV_DONTNEED);
    std::copy_n(host(0), title_code_end, loaded_code);
    written_code.clear();
    unhooked_code.clear();
    open_calls.clear();
    places.clear();
    out.at = first_code;
    out.ask(guest_ask_from_original, Request{find_way, nullptr});
    out.bytes({0x41, 0xFF, 0xE3});  // jmp r11
    leave = out.at;
    out.jump_far(reinterpret_cast<const void*>(guest_leave));
}

u32 original_instruction(const void* instruction) {
    return place_of(instruction).original;
}

s32 stack_move_at(const void* instruction) {
    return place_of(instruction).stack_move;
}

bool is_jump_to_nowhere(const void* address) {
    return ways && static_cast<u64>(static_cast<const u8*>(address) - reinterpret_cast<u8*>(ways)) < size_of_ways;
}

const u8* way_out() {
    return leave;
}

CodeWriter& begin_translation(u32 address, s32 stack_move) {
    continue_translation(address, stack_move);
    entrances[address] = places.back();
    if (!stack_move) {
        ways[address] = distance(out.at);
    }
    return out;
}

CodeWriter& continue_translation(u32 address, s32 stack_move) {
    if (distance(out.at) > room_for_code - page_size) {
        std::fprintf(stderr, "[CPU] there is no room for more translated code\n");
        std::abort();
    }
    places.push_back({distance(out.at), address, stack_move});
    return out;
}

Translation known_translation(u32 address) {
    const Place place = address < title_code_end ? entrances[address] : Place{};
    return {place.translation ? first_code + place.translation : nullptr, place.stack_move};
}

}  // namespace guest
