// Answers for the console's video output, system controller and network that let a title go on. The devices
// themselves do not exist here.
#include "kernel/exports.h"
#include "kernel/log.h"
#include "kernel/status.h"
#include "kernel/system.h"

namespace kernel {

static u32 AvGetSavedDataAddress() {
    return 0;  // no picture was kept from a title before this one
}
KERNEL_FUNCTION(1, AvGetSavedDataAddress)

static void AvSetSavedDataAddress(u32) {}
KERNEL_FUNCTION(4, AvSetSavedDataAddress)

static void AvSendTVEncoderOption(u32, u32 option, u32, u32* result) {
    constexpr u32 query_capabilities = 6;
    constexpr u32 standard_cable = 1;
    if (result) {
        *result = option == query_capabilities
                      ? standard_cable | system_setting(Setting::video_region) | system_setting(Setting::video_flags)
                      : 0;
    }
}
KERNEL_FUNCTION(2, AvSendTVEncoderOption)

static u32 AvSetDisplayMode(u32, u32, u32 mode, u32 format, u32 pitch, u32 frame) {
    log(LogLevel::information, "AV", "display mode 0x%08X, format %u, pitch %u, picture at 0x%08X", mode, format, pitch,
        frame);
    return 0;
}
KERNEL_FUNCTION(3, AvSetDisplayMode)

static u32 HalReadSMCTrayState(u32& state, u32* count) {
    constexpr u32 closed_with_disc = 0x60;
    state = closed_with_disc;
    if (count) {
        *count = 0;
    }
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(9, HalReadSMCTrayState)

static u32 HalReadSMBusValue(u8, u8, bool, u32& value) {
    value = 0;
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(45, HalReadSMBusValue)

static u32 HalWriteSMBusValue(u8, u8, bool, u32) {
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(50, HalWriteSMBusValue)

/// No device is found on the PCI bus: what the title needs of the hardware is reached in other ways.
static void HalReadWritePCISpace(u32, u32, u32, u8* buffer, u32 size, bool is_write) {
    if (!is_write) {
        std::memset(buffer, 0, size);
    }
}
KERNEL_FUNCTION(46, HalReadWritePCISpace)

static u32 HalWriteSMCScratchRegister(u32) {
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(366, HalWriteSMCScratchRegister)

/// Titles want to be told of the end to bring the hardware to rest; here it ends with the program.
static void HalRegisterShutdownNotification(u32, bool) {}
KERNEL_FUNCTION(47, HalRegisterShutdownNotification)

static u32 PhyInitialize(bool, u32) {
    return STATUS_SUCCESS;
}
KERNEL_FUNCTION(253, PhyInitialize)

/// The network cable is not plugged in.
static u32 PhyGetLinkState(bool) {
    return 0;
}
KERNEL_FUNCTION(252, PhyGetLinkState)

}  // namespace kernel
