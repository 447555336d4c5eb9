// Files: reads one of the disc, which can only be read, and saves one on the hard disk.
#include "files.h"

#include "checks.h"

// Tries out the kernel's file calls and offers two helpers to the rest of the sample. check_files
// reads from the disc, expects writing there and opening a missing file to fail, then saves a file
// on the hard disk and compares what it reads back. save_pixels writes a picture as BMP. Both go
// through open_file, and close the handle themselves.
static int texts_are_equal(const char* a, const char* b, u32 size);

void check_files(void) {
    Handle file;
    IoResult result;
    char text[64];

    CHECK(open_file(&file, DISC "Welcome.txt", FILE_READ, OPEN_EXISTING) == 0);  // in any case of letters
    // One byte is kept back for the zero that the next line sets behind what was read.
    CHECK(NtReadFile(file, 0, 0, 0, &result, text, sizeof(text) - 1, 0) == 0);
    text[result.count] = 0;
    DbgPrint("The disc says: %s", text);
    CHECK(texts_are_equal(text, "Welcome", 7));
    NtClose(file);
    // A negative status means failure.
    CHECK(open_file(&file, DISC "welcome.txt", FILE_WRITE, CREATE_OR_EMPTY) < 0);
    CHECK(open_file(&file, DISC "missing.txt", FILE_READ, OPEN_EXISTING) < 0);
    // With RECOMP_FMV_HOST the program plays the film while the checks go on.
    CHECK(open_file(&file, DISC "films\\evening.wmv", FILE_READ, OPEN_EXISTING) == 0);
    NtClose(file);

    static const char saved[] = "level 3, 12 beans";
    CHECK(open_file(&file, OWN_DATA "sample.sav", FILE_WRITE, CREATE_OR_EMPTY) == 0);
    // The size includes the ending zero, 18 bytes in all, so the comparison below covers that too.
    CHECK(NtWriteFile(file, 0, 0, 0, &result, saved, sizeof(saved), 0) == 0 && result.count == sizeof(saved));
    NtClose(file);
    CHECK(open_file(&file, OWN_DATA "sample.sav", FILE_READ, OPEN_EXISTING) == 0);
    CHECK(NtReadFile(file, 0, 0, 0, &result, text, sizeof(text), 0) == 0 && result.count == sizeof(saved));
    CHECK(texts_are_equal(text, saved, sizeof(saved)));
    NtClose(file);
}

// Wraps a path in the records the kernel wants. The length leaves out the ending zero and the
// capacity counts it: 5 and 6 for "a.txt". The flags for waiting make later reads and writes
// finish before they return, so callers can use the result at once.
Status open_file(Handle* file, const char* path, u32 access, u32 disposition) {
    String name = {.text = path};
    while (path[name.length]) {
        ++name.length;
    }
    name.capacity = name.length + 1;
    const ObjectName object = {.name = &name, .flags = NAME_WITHOUT_CASE};
    IoResult result;
    return NtCreateFile(file, access | FILE_WAIT, &object, &result, 0, 0, 0, disposition,
                        IS_FILE | FINISH_BEFORE_RETURN);
}

// The rows have 32 bits a pixel, and the highest comes first, as the negative height says.
void save_pixels(const char* path, const void* pixels) {
    // The header is 14 bytes for the file and 40 for the picture.
    const u32 header_size = 54, size = PICTURE_WIDTH * PICTURE_HEIGHT * 4;
    // Packed, or two bytes of padding would follow the type and shift the other fields.
    const struct __attribute__((packed)) {
        char type[2];
        u32 file_size, unused_1, pixels, rest_size;
        s32 width, height;
        u16 planes, bits;
        u32 unused_2[6];
    } header = {{'B', 'M'}, header_size + size, 0, header_size, 40, PICTURE_WIDTH, -PICTURE_HEIGHT, 1, 32, {0}};

    Handle file;
    IoResult result;
    CHECK(open_file(&file, path, FILE_WRITE, CREATE_OR_EMPTY) == 0);
    CHECK(NtWriteFile(file, 0, 0, 0, &result, &header, sizeof(header), 0) == 0);
    CHECK(NtWriteFile(file, 0, 0, 0, &result, pixels, size, 0) == 0 && result.count == size);
    NtClose(file);
}

// Doesn't stop at a zero, so both texts need at least size bytes.
static int texts_are_equal(const char* a, const char* b, u32 size) {
    for (u32 i = 0; i < size; ++i) {
        if (a[i] != b[i]) {
            return 0;
        }
    }
    return 1;
}
