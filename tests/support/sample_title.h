// The sample title in guest memory, as it is when it starts: each test and each benchmark begins with that anew.
#pragma once

#include <string>

#include "guest/guest.h"
#include "title/records.h"

inline constexpr u32 guest_stack_top = 0x3F0'0000;

/// Makes guest memory, and gives the calling thread a stack there.
void start_guest();

/// Puts the title there. What an earlier one has left is gone.
void start_sample_title();

/// Gives it a default heap for so many blocks.
void start_title_heap(u32 size, u32 blocks);

/// Gives back the heap and all that the title draws with: one process runs hundreds of tests. False when a thread of
/// the title goes on.
bool end_title();

/// A file that was made for the sample's archive.
std::string read_sample(const std::string& name);
