// The list of kernel functions that the title imports, by their numbers. At start the kernel puts an address into
// each place. Three places are fixed, because the title's C++ functions call through them.

    .macro import number, name
    .global \name
\name:
    .long 0x80000000 + \number
    .endm

    .section .title.0x1FA4C0, "aw"
    .global kernel_imports
kernel_imports:
    import 294, RtlLeaveCriticalSection  // 0x1FA4C0
    import 277, RtlEnterCriticalSection  // 0x1FA4C4

    // Files
    import 190, NtCreateFile
    import 202, NtOpenFile
    import 219, NtReadFile
    import 236, NtWriteFile
    import 198, NtFlushBuffersFile
    import 210, NtQueryFullAttributesFile
    import 211, NtQueryInformationFile
    import 226, NtSetInformationFile
    import 207, NtQueryDirectoryFile
    import 218, NtQueryVolumeInformationFile
    import 195, NtDeleteFile
    import 67, IoCreateSymbolicLink
    import 69, IoDeleteSymbolicLink
    import 187, NtClose

    // Threads, and what they wait for
    import 255, PsCreateSystemThreadEx
    import 258, PsTerminateSystemThread
    import 231, NtSuspendThread
    import 224, NtResumeThread
    import 238, NtYieldExecution
    import 99, KeDelayExecutionThread
    import 104, KeGetCurrentThread
    import 143, KeSetBasePriorityThread
    import 189, NtCreateEvent
    import 225, NtSetEvent
    import 186, NtClearEvent
    import 192, NtCreateMutant
    import 221, NtReleaseMutant
    import 193, NtCreateSemaphore
    import 222, NtReleaseSemaphore
    import 233, NtWaitForSingleObject
    import 234, NtWaitForSingleObjectEx
    import 235, NtWaitForMultipleObjectsEx
    import 306, RtlTryEnterCriticalSection

    // Timers, and the functions that they call
    import 107, KeInitializeDpc
    import 113, KeInitializeTimerEx
    import 149, KeSetTimer
    import 150, KeSetTimerEx
    import 97, KeCancelTimer
    import 119, KeInsertQueueDpc
    import 126, KeQueryPerformanceCounter
    import 127, KeQueryPerformanceFrequency
    import 128, KeQuerySystemTime
    import 305, RtlTimeToTimeFields

    // Memory
    import 184, NtAllocateVirtualMemory
    import 199, NtFreeVirtualMemory
    import 165, MmAllocateContiguousMemory
    import 166, MmAllocateContiguousMemoryEx
    import 171, MmFreeContiguousMemory
    import 181, MmQueryStatistics
    import 14, ExAllocatePool
    import 17, ExFreePool

    // Counting without a lock
    import 53, InterlockedIncrement
    import 52, InterlockedDecrement
    import 51, InterlockedCompareExchange

    // Texts, messages and the end
    import 289, RtlInitAnsiString
    import 8, DbgPrint
    import 95, KeBugCheck
    import 49, HalReturnToFirmware

    import 291, RtlInitializeCriticalSection  // 0x1FA5B0
    .if . - kernel_imports != 0x1FA5B4 - 0x1FA4C0
    .error "RtlInitializeCriticalSection is not at 0x1FA5B0"
    .endif

    // Interrupts of devices
    import 44, HalGetInterruptVector
    import 109, KeInitializeInterrupt
    import 98, KeConnectInterrupt
    import 100, KeDisconnectInterrupt
    .long 0
