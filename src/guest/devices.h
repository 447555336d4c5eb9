// Registers of emulated devices: addresses where every access, by original code or by C++, calls a function.
#pragma once

#include <atomic>
#include <list>

#include "guest/types.h"

namespace guest {

struct Device {
    const char* name;  // for the log
    u32 address;       // whole pages, within one region of the guest's memory
    u32 size;
    u32 (*read)(u32 offset, u32 width);               // width 1, 2 or 4 bytes
    void (*write)(u32 offset, u32 value, u32 width);  // the value has no bits beyond its width
};

/// Guards what a device's functions share with its own thread, which takes its turn like the title: one that reads a
/// register again and again would lock the thread out of a std::mutex.
class DeviceMutex {
  public:
    void lock() {
        constexpr u32 patience = 10'000;  // looks, before it sleeps: most turns are short
        const u32 ticket = next_ticket_++;
        u32 looks = 0;
        for (u32 served = served_; served != ticket; served = served_) {
            if (++looks > patience) {
                served_.wait(served);
            }
        }
    }
    void unlock() {
        ++served_;
        served_.notify_all();
    }

  private:
    std::atomic<u32> next_ticket_ = 0, served_ = 0;
};

/// Puts a device's functions in the place of the memory at its addresses. To be called before the title runs.
/// C++ code reaches them through memory faults, which are served where serve_device_fault is called.
void connect_device(const Device& device);

/// All connected devices, in order of their addresses.
const std::list<Device>& devices();

u64 device_read(const Device& device, u32 offset, u32 width);
void device_write(const Device& device, u32 offset, u64 value, u32 width);

/// For the handler of SIGSEGV: carries out an instruction of C++ code that reached for a device and lets the code go
/// on behind it. False when the fault has another reason. `context` is the handler's third argument.
bool serve_device_fault(const void* address, void* context);

}  // namespace guest
