// The SDK's calls for threads, events, waits and time, on top of the kernel.
#include "hle/last_error.h"
#include "hle/system_calls.h"
#include "kernel/clock.h"
#include "kernel/kernel.h"
#include "kernel/threads.h"

namespace hle {

using namespace kernel;

namespace {

constexpr u32 without_limit = ~0u;

/// A length of time as the kernel takes it: 100 ns units, negative because it begins now.
struct Interval {
    s64 units;
    bool has_end;

    // The value is widened before it is negated, as u32 arithmetic would wrap. 5 ms become -50,000
    // units.
    explicit Interval(u32 milliseconds) : units(-s64{milliseconds} * 10'000), has_end(milliseconds != without_limit) {}
    // Null stands for a wait without end. Otherwise the pointer leads into this object, which must
    // outlive the kernel call; a temporary in the argument list does, as it lasts until the full
    // expression ends.
    const s64* get() const { return has_end ? &units : nullptr; }
};

}  // namespace

GUEST_STDCALL(sub_0015412E, sdk_event_create);
u32 sdk_event_create(Ptr<void>, u32 manual_reset, u32 signalled, Ptr<char> name) {
    // A notification event stays signalled until it is reset; a synchronization event resets
    // itself when it releases a waiter.
    const DispatcherType type =
        manual_reset ? DispatcherType::notification_event : DispatcherType::synchronization_event;
    const u16 length = name ? static_cast<u16>(std::strlen(name.get())) : u16{0};
    const GuestLocal<AnsiString> text(AnsiString{length, length, name});
    const GuestLocal<ObjectAttributes> attributes(ObjectAttributes{0, text, ObjectAttributes::open_existing});
    u32 event = 0;
    const u32 status = NtCreateEvent(event, attributes, type, signalled != 0);
    if (report_status(status)) {
        // An existing name counts as success, and the caller gets a handle all the same. Only the
        // last error tells it that the event is not new, so plain success has to clear an older
        // error.
        set_last_error(status == STATUS_OBJECT_NAME_EXISTS ? ERROR_ALREADY_EXISTS : ERROR_SUCCESS);
    }
    return event;
}

GUEST_STDCALL(sub_0015418F, sdk_event_set);
u32 sdk_event_set(u32 event) {
    return report_status(NtSetEvent(event, nullptr));
}

GUEST_STDCALL(sub_001541AF, sdk_event_reset);
u32 sdk_event_reset(u32 event) {
    return report_status(NtClearEvent(event));
}

GUEST_STDCALL(sub_00154263, sdk_object_wait);
u32 sdk_object_wait(u32 handle, u32 milliseconds) {
    constexpr u32 failed = ~0u;
    const u32 status = NtWaitForSingleObjectEx(handle, 0, false, Interval(milliseconds).get());
    // A timeout is no failure to the kernel, so its 258 passes through unchanged like the 0 of a
    // signalled object. Only failed statuses turn into -1.
    return report_status(status) ? status : failed;
}

GUEST_STDCALL(sub_00154275, sdk_thread_sleep);
void sdk_thread_sleep(u32 milliseconds) {
    // A sleep of 0 ms passes a pointer to 0, not null, so it is not taken for one without limit.
    KeDelayExecutionThread(0, false, Interval(milliseconds).get());
}

GUEST_STDCALL(sub_00155752, sdk_handle_close);
u32 sdk_handle_close(u32 handle) {
    return report_status(NtClose(handle));
}

GUEST_STDCALL(sub_0015596D, sdk_thread_create);
u32 sdk_thread_create(Ptr<void>, u32 stack_size, AnyCallback start, Ptr<void> argument, u32 flags, u32* thread_id) {
    constexpr u32 create_suspended = 4;
    u32 thread = 0;
    // The status goes no further than report_status; the caller has only the returned handle to
    // judge by, which starts as 0.
    report_status(create_thread({.stack_size = stack_size,
                                 .locals_size = title_locals_size(),
                                 .routine = start.address,
                                 .context = argument.address,
                                 .is_suspended = (flags & create_suspended) != 0},
                                thread, thread_id));
    return thread;
}

GUEST_STDCALL(sub_001559DB, sdk_thread_get_id);
u32 sdk_thread_get_id() {
    return current_thread().record()->id;
}

GUEST_STDCALL(sub_001557A8, sdk_thread_set_priority);
u32 sdk_thread_set_priority(u32 thread, s32 priority) {
    ObjectRef object;
    // The type is checked here because the body is used as a KernelThread below. A handle of an
    // event fails and gives 0.
    if (!report_status(find_object(thread, ObjectType::thread, object))) {
        return 0;
    }
    KeSetBasePriorityThread(Ptr<KernelThread>{object->body}, priority);
    return 1;
}

GUEST_STDCALL(sub_0018DD94, sdk_counter_get_frequency);
u32 sdk_counter_get_frequency(u64& frequency) {
    // This rate stays fixed while virtual_clock_read counts faster in a fast-forward, so seconds
    // that the title works out from both pass faster too.
    frequency = KeQueryPerformanceFrequency();
    return 1;
}

GUEST_STDCALL(sub_00153FC4, sdk_image_launch);
u32 sdk_image_launch(Ptr<char> image, Ptr<void>) {
    constexpr u32 start_another_program = 2;
    if (!image) {
        std::fputs("[SYSTEM] the title asks for the console's dashboard, which is not here\n", stderr);
        return ERROR_FILE_NOT_FOUND;
    }
    // No return value follows, so this call must not come back.
    kernel::return_to_firmware(start_another_program);
}

}  // namespace hle
