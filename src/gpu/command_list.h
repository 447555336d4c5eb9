// Calls written down by one thread for another to make, with all data that they need.
#pragma once

#include <algorithm>
#include <cstring>
#include <memory>
#include <new>
#include <span>
#include <type_traits>
#include <utility>
#include <vector>

#include "guest/types.h"

namespace gpu {

/// `Target` is what the calls are made on.
template <class Target>
class CommandList {
  public:
    /// Writes down a function for Target&. It is copied like bytes; what it points to must come from `copy`.
    template <class Function>
    void add(const Function& function) {
        static_assert(std::is_trivially_copyable_v<Function> && std::is_trivially_destructible_v<Function>);
        struct Call : Command {
            Function function;
        };
        const auto run = [](Command& command, Target& target) { static_cast<Call&>(command).function(target); };
        Command* const command = new (take(sizeof(Call))) Call{{run, nullptr}, function};
        *end_ = command;
        end_ = &command->next;
    }

    /// A copy that lives until the list is cleared.
    template <class T>
    std::span<const T> copy(std::span<const T> values) {
        static_assert(std::is_trivially_copyable_v<T> && alignof(T) <= alignment);
        if (values.empty()) {
            return {};
        }
        void* const place = take(values.size_bytes());
        std::memcpy(place, values.data(), values.size_bytes());
        return {static_cast<const T*>(place), values.size()};
    }

    void run(Target& target) {
        for (Command* command = first_; command; command = command->next) {
            command->run(*command, target);
        }
    }

    /// Keeps the memory for the next commands.
    void clear() {
        first_ = nullptr;
        end_ = &first_;
        large_.clear();
        block_ = 0;
        used_ = 0;
    }

    CommandList() = default;
    CommandList(const CommandList&) = delete;
    CommandList& operator=(const CommandList&) = delete;

  private:
    static constexpr u64 alignment = 16;
    static constexpr u64 block_size = 64 << 10;  // bytes

    struct Command {
        void (*run)(Command&, Target&);
        Command* next;
    };
    using Block = std::unique_ptr<std::byte[]>;

    std::byte* take(u64 size) {
        size = (size + alignment - 1) & ~(alignment - 1);
        if (size > block_size) {
            return large_.emplace_back(new std::byte[size]).get();
        }
        if (used_ + size > block_size) {
            ++block_;
            used_ = 0;
        }
        if (block_ == blocks_.size()) {
            blocks_.emplace_back(new std::byte[block_size]);
        }
        return blocks_[block_].get() + std::exchange(used_, used_ + size);
    }

    Command* first_ = nullptr;
    Command** end_ = &first_;
    std::vector<Block> blocks_;
    std::vector<Block> large_;  // of things that fit into no block
    u64 block_ = 0, used_ = 0;  // where the free memory begins
};

}  // namespace gpu
