// The USB host controller without the input library: a small driver that finds the gamepad and reads what it reports.
// `.ci/run` holds a button with a pad script and looks at what is printed here.
#include "checks.h"

// Registers
enum {
    // Byte offsets that usb_register adds to its base: PORT is at 0xFED00054.
    CONTROL = 0x04,
    COMMAND = 0x08,
    STATUS = 0x0C,  // writing a 1 clears the bit
    INTERRUPTS = 0x10,
    SHARED_MEMORY = 0x18,
    CONTROL_ENDPOINTS = 0x20,
    PORT = 0x54,
};
enum { RESET = 1, RUNS = 0x80, RUNS_CONTROL = 0x10, RUNS_REPORTS = 0x04 };
enum { TRANSFERS_DONE = 0x02, PORT_CHANGED = 0x40, ANY_INTERRUPT = 1u << 31 };
enum { PORT_IS_CONNECTED = 1, PORT_IS_ENABLED = 2, PORT_RESET = 0x10, PORT_CHANGES = 0x1F0000 };

// The controller works on lists in memory without gaps. It knows physical addresses.
typedef struct {
    u32 info;
    u32 tail, head, next;
} Endpoint;

typedef struct {
    u32 info;
    u32 buffer, next, buffer_end;
} Transfer;

typedef struct {
    // These 64 words fill 256 bytes, so the endpoints begin at 256 and 272 and the transfers at
    // 288. The controller needs endpoints and transfers at multiples of 16, because it uses the
    // low bits of their addresses otherwise.
    u32 report_endpoints[32], frame, done_transfers, reserved[30];  // shared with the controller
    Endpoint control, reports;
    Transfer transfers[4];
    u8 request[8], data[64];
} UsbMemory;

enum { PAD_ADDRESS = 1, REPORTS_OF_ENDPOINT_1 = 1 << 7, IS_HALTED = 1 };
enum { SETUP = 0, OUT = 1 << 19, IN = 2 << 19, MAY_BE_SHORT = 1 << 18 };

static UsbMemory* memory;

static volatile u32* usb_register(u32 offset) {
    return (volatile u32*)(0xFED00000 + offset);
}

static u32 physical(const volatile void* address) {
    // Keeps the low 26 bits, which cover 64 MB: 0x80012000 becomes 0x12000.
    return (u32)address & 0x3FFFFFF;
}

static STDCALL u32 on_usb_interrupt(Interrupt* interrupt, void* context) {
    (void)interrupt, (void)context;
    // Writing back just the bits that were read clears them. If they stayed set, the interrupt
    // would come again at once.
    const u32 status = *usb_register(STATUS) & (TRANSFERS_DONE | PORT_CHANGED);
    *usb_register(STATUS) = status;
    return status != 0;
}

static int wait_until(int (*condition)(void)) {
    const s64 moment = -10000;  // 1 ms from now
    // The condition is tested before each sleep, so one that already holds costs no time.
    // Otherwise it gives up after 5000 sleeps, at least about five seconds.
    for (s32 patience = 5000; patience > 0; --patience) {
        if (condition()) {
            return 1;
        }
        KeDelayExecutionThread(0, 0, &moment);
    }
    return 0;
}

static int pad_is_there(void) {
    return *usb_register(PORT) & PORT_IS_CONNECTED;
}

static int transfers_are_done(void) {
    const volatile UsbMemory* const now = memory;
    // The division drops the two low bits, where the controller keeps flags in head: 0x1002 and
    // 0x1000 both give 0x400. A list that halts early keeps its head away from its tail, so the
    // wait runs out.
    return now->control.head / 4 == now->control.tail / 4 && now->reports.head / 4 == now->reports.tail / 4;
}

// Fills one slot and returns the next, which the caller fills too or passes to run as the end. The
// controller stops at that end slot without carrying it out, so the four slots hold at most three
// transfers. buffer_end is the last byte itself, hence the minus 1.
static Transfer* add_transfer(Transfer* transfer, u32 info, void* buffer, u32 size) {
    *transfer = (Transfer){info, size ? physical(buffer) : 0, physical(transfer + 1), physical(buffer) + size - 1};
    return transfer + 1;
}

static void run(volatile Endpoint* endpoint, const Transfer* end) {
    // Halted first, so that the controller cannot start between the two writes that follow. The
    // new head comes last and lifts the halt.
    endpoint->head = IS_HALTED;
    endpoint->tail = physical(end);
    endpoint->head = physical(memory->transfers);
    CHECK(wait_until(transfers_are_done));
}

static void request(u8 type, u8 number, u16 value, u8 size) {
    // Values go low byte first: DEVICE is 0x100 and becomes 0, 1.
    const u8 packet[8] = {type, number, (u8)value, (u8)(value >> 8), 0, 0, size, 0};
    for (u32 i = 0; i < sizeof(packet); ++i) {
        memory->request[i] = packet[i];
    }
    Transfer* next = add_transfer(memory->transfers, SETUP, memory->request, sizeof(packet));
    if (size) {
        next = add_transfer(next, IN, memory->data, size);
    }
    // The closing empty transfer runs against the data: OUT after reading, IN if there was nothing
    // to read.
    run(&memory->control, add_transfer(next, size ? OUT : IN, 0, 0));
}

static void start_controller(void) {
    // Equal head and tail mean an empty list, so the controller finds no work when it starts.
    memory->control.head = memory->control.tail = memory->reports.head = memory->reports.tail =
        physical(memory->transfers);
    memory->reports.info = PAD_ADDRESS | REPORTS_OF_ENDPOINT_1;
    memory->report_endpoints[0] = physical(&memory->reports);
    *usb_register(COMMAND) = RESET;
    *usb_register(SHARED_MEMORY) = physical(memory);
    *usb_register(CONTROL_ENDPOINTS) = physical(&memory->control);
    *usb_register(INTERRUPTS) = ANY_INTERRUPT | TRANSFERS_DONE | PORT_CHANGED;
    *usb_register(CONTROL) = RUNS | RUNS_CONTROL | RUNS_REPORTS;
}

static void prepare_pad(void) {
    enum { SET_ADDRESS = 5, GET_DESCRIPTOR = 6, SET_CONFIGURATION = 9, DEVICE = 1 << 8, DEVICE_SIZE = 18 };
    CHECK(wait_until(pad_is_there));
    *usb_register(PORT) = PORT_RESET;
    *usb_register(PORT) = PORT_CHANGES;
    CHECK(*usb_register(PORT) & PORT_IS_ENABLED);
    request(0, SET_ADDRESS, PAD_ADDRESS, 0);
    // Only now, since the pad still answers at address 0 while SET_ADDRESS runs.
    memory->control.info = PAD_ADDRESS;
    request(0x80, GET_DESCRIPTOR, DEVICE, DEVICE_SIZE);
    CHECK(memory->data[0] == DEVICE_SIZE && memory->data[1] == 1);
    request(0, SET_CONFIGURATION, 1, 0);
}

void check_usb(void) {
    enum { USB_LINE = 1, REPORT_SIZE = 20, BUTTON_A = 4 };
    static Interrupt interrupt;
    u8 level;
    const u32 vector = HalGetInterruptVector(USB_LINE, &level);
    KeInitializeInterrupt(&interrupt, on_usb_interrupt, 0, vector, level, 0, 0);
    CHECK(KeConnectInterrupt(&interrupt));

    memory = MmAllocateContiguousMemory(sizeof(UsbMemory));
    start_controller();
    prepare_pad();
    // Asks for 64 bytes though a report has 20. Without MAY_BE_SHORT the controller would take the
    // short answer for an error and halt the endpoint.
    run(&memory->reports, add_transfer(memory->transfers, IN | MAY_BE_SHORT, memory->data, sizeof(memory->data)));
    CHECK(memory->data[1] == REPORT_SIZE);
    DbgPrint("The pad says through USB that button A is %s\n", memory->data[BUTTON_A] ? "held" : "free");

    *usb_register(COMMAND) = RESET;
    CHECK(KeDisconnectInterrupt(&interrupt));
    MmFreeContiguousMemory(memory);
}
