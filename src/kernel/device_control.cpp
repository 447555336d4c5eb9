// Requests to drives themselves: their geometry, locks and mounts.
#include "kernel/dispatcher.h"
#include "kernel/exports.h"
#include "kernel/files.h"
#include "kernel/log.h"

namespace kernel {

namespace {

// Answers requests to a drive from what the host knows of its volume, without touching a device.
// NtDeviceIoControlFile finds the volume through an open file's handle, control() chooses the
// answer by code, and answer() checks the title's buffer and copies a record into it. The outcome
// then goes to the title's status block and, on success, to its event. The dismount and cache
// calls at the end change nothing on the host.
enum class ControlCode : u32 {
    disc_geometry = 0x2'404C,
    disc_check = 0x2'4800,  // is one in the drive?
    disk_geometry = 0x7'0000,
    disk_verify = 0x7'0014,
    disk_partition = 0x7'4004,
    lock_volume = 0x9'0018,
    unlock_volume = 0x9'001C,
    dismount_volume = 0x9'0020,
};

struct DriveGeometry {
    u64 cylinders;
    u32 media_type;
    u32 tracks_per_cylinder;
    u32 sectors_per_track;
    u32 bytes_per_sector;
};

struct PartitionInformation {
    u64 begin;
    u64 size;
    u32 hidden_sectors;
    u32 number;
    u8 type;
    u8 is_bootable;
    u8 is_recognized;
    u8 is_rewritten;
};
// The records are copied to the title byte for byte, so their layout must not change. The
// partition's fields fill 28 bytes; the alignment of its 64-bit members rounds that up to 32.
static_assert(sizeof(DriveGeometry) == 24 && sizeof(PartitionInformation) == 32);

template <class Record>
u32 answer(const Record& record, IoStatus& result, u32 output, u32 output_size) {
    // A larger buffer is fine, and only the record's size is written: geometry needs 24 bytes, so
    // 20 fail and 100 receive 24. On failure, information keeps the caller's value.
    if (output_size < sizeof(Record)) {
        return STATUS_BUFFER_TOO_SMALL;
    }
    if (!guest::memory_is_mapped(output, sizeof(Record))) {
        return STATUS_ACCESS_VIOLATION;
    }
    std::memcpy(guest::host(output), &record, sizeof(Record));
    result.information = sizeof(Record);
    return STATUS_SUCCESS;
}

u32 control(const Volume& volume, ControlCode code, IoStatus& result, u32 output, u32 output_size) {
    constexpr u32 removable_media = 11, fixed_media = 12;
    switch (code) {
        case ControlCode::disc_geometry:
        case ControlCode::disk_geometry:
            // With one track per cylinder and one sector per track, cylinders are simply sectors:
            // 1 MiB in sectors of 2048 bytes gives 512. The media type follows the volume, not
            // which of the two codes was asked.
            return answer(DriveGeometry{volume.size / volume.sector_size,
                                        volume.is_disc ? removable_media : fixed_media, 1, 1, volume.sector_size},
                          result, output, output_size);
        case ControlCode::disk_partition:
            return answer(
                PartitionInformation{
                    .begin = volume.begin, .size = volume.size, .number = volume.number, .is_recognized = true},
                result, output, output_size);
        // These succeed without output, so information stays 0.
        case ControlCode::disc_check:
        case ControlCode::disk_verify:
        case ControlCode::lock_volume:
        case ControlCode::unlock_volume:
        case ControlCode::dismount_volume:
            return STATUS_SUCCESS;
    }
    // The title may pass a number that is none of the enumerators; it falls through the switch to
    // here.
    return STATUS_INVALID_DEVICE_REQUEST;
}

}  // namespace

u32 NtDeviceIoControlFile(u32 handle, u32 event, u32, u32, IoStatus& result, ControlCode code, u32, u32, u32 output,
                          u32 output_size) {
    FileRef file;
    if (const u32 status = find_file(handle, 0, file); !succeeded(status)) {
        return status;
    }
    IoStatus outcome{};
    outcome.status = control(file->volume, code, outcome, output, output_size);
    log(LogLevel::information, "FILE", "control 0x%X of %s: 0x%08X", static_cast<u32>(code), file->volume.device,
        outcome.status);
    // Written before the event is set, so that a thread woken by the event finds the outcome in
    // place. A bad handle returns earlier and leaves the block as it was.
    result = outcome;
    if (event && succeeded(outcome.status)) {
        NtSetEvent(event, nullptr);
    }
    return outcome.status;
}
KERNEL_FUNCTION(196, NtDeviceIoControlFile)

static u32 NtFsControlFile(u32 handle, u32 event, u32 apc, u32 apc_context, IoStatus& result, ControlCode code,
                           u32 input, u32 input_size, u32 output, u32 output_size) {
    return NtDeviceIoControlFile(handle, event, apc, apc_context, result, code, input, input_size, output, output_size);
}
KERNEL_FUNCTION(200, NtFsControlFile)

// Drives are folders of the host: there is nothing to mount.

static u32 IoDismountVolume(u32) {
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(90, IoDismountVolume)

static u32 IoDismountVolumeByName(const AnsiString& name) {
    // Only the status counts: it tells whether the name leads to a volume.
    VolumePath path;
    return find_volume(name.view(), path);
}
KERNEL_FUNCTION(91, IoDismountVolumeByName)

// The host has its own cache; titles may still choose the size of the console's, in pages.

static std::atomic<u32> cache_size = 16;

static u32 FscGetCacheSize() {
    return cache_size;
}
KERNEL_FUNCTION(35, FscGetCacheSize)

static u32 FscSetCacheSize(u32 pages) {
    // Any number is accepted, and its one effect is that FscGetCacheSize returns it.
    cache_size = pages;
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(37, FscSetCacheSize)

static void FscInvalidateIdleBlocks() {}
KERNEL_FUNCTION(36, FscInvalidateIdleBlocks)

}  // namespace kernel
