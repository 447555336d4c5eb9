// The executable's header, as the console's kernel reads it: where the code begins, what belongs where in memory.
// The file is a picture of the memory from 0x10000 on, so a file offset is an address less 0x10000.
#include "kernel.h"

typedef struct {
    u32 flags;
    u32 address, size;
    u32 file_offset, file_size;  // the rest of the size is filled with zeros
    const char* name;
    u32 use_count;
    u16 *first_page_uses, *last_page_uses;  // counted by the kernel when pages are shared
    u8 digest[20];
} Section;

enum { WRITABLE = 1, PRELOADED = 2, EXECUTABLE = 4 };

typedef struct {
    u32 size;
    u32 time;
    u32 title_id;  // names the folders of the title's saves
    u16 name[40];
    u32 other_title_ids[16];
    u32 media;    // which drives may hold it
    u32 regions;  // where it may run
    u32 ratings;
    u32 disc_number;
    u32 version;
    u8 network_key[16], signature_key[16], other_signature_keys[16][16];
} Certificate;

typedef struct {
    const void *template_begin, *template_end;  // what each thread's own data starts as
    u32* index;
    void* callbacks;
    u32 zeros;  // bytes behind the template
    u32 characteristics;
} ThreadLocals;

typedef struct {
    char magic[4];
    u8 signature[256];
    u32 base;
    u32 headers_size, image_size, header_size;
    u32 time;
    const Certificate* certificate;
    u32 section_count;
    const Section* sections;
    u32 flags;
    void (*entry)(void);  // the linker scrambles this one and the import list
    const ThreadLocals* thread_locals;
    u32 stack_size, heap_reserve, heap_commit;
    u32 original_base, original_size, original_checksum, original_time;
    const char *path, *file_name;
    const u16* wide_file_name;
    const u32* kernel_imports;
    u32 other_imports;
    u32 library_count;
    const void *libraries, *kernel_library, *system_library;
    const void* logo;
    u32 logo_size;
} Header;

enum {
    BASE = 0x10000,
    CODE = 0x11000,
    CODE_END = 0x1FA42C,
    DATA = 0x1FA440,
    IMAGE_END = 0x3B0000,
};

extern char title_file_end[];  // from the linker: where the last value of the data lies in memory
void title_entry(void);
extern u32 kernel_imports[];
static u32 thread_locals_index;
static const ThreadLocals thread_locals = {.index = &thread_locals_index};

static struct {
    Header header;
    Certificate certificate;
    Section sections[2];
    u16 page_uses[3];
    char file_name[12], code_name[8], data_name[8];
} image __attribute__((section(".title.0x10000"), used)) = {
    .header =
        {
            .magic = {'X', 'B', 'E', 'H'},
            .base = BASE,
            .headers_size = sizeof(image),
            .image_size = IMAGE_END - BASE,
            .header_size = sizeof(Header),
            .certificate = &image.certificate,
            .section_count = 2,
            .sections = image.sections,
            .entry = title_entry,
            .thread_locals = &thread_locals,
            .stack_size = 0x10000,
            .path = image.file_name,
            .file_name = image.file_name,
            .kernel_imports = kernel_imports,
        },
    .certificate =
        {
            .size = sizeof(Certificate),
            .title_id = 0x53414D50,  // SAMP
            .name = u"Sample",
            .media = 2,    // DVD
            .regions = 7,  // everywhere
            .version = 1,
        },
    .sections =
        {
            {
                .flags = WRITABLE | PRELOADED | EXECUTABLE,
                .address = CODE,
                .size = CODE_END - CODE,
                .file_offset = CODE - BASE,
                .file_size = CODE_END - CODE,
                .name = image.code_name,
                .first_page_uses = &image.page_uses[0],
                .last_page_uses = &image.page_uses[1],
            },
            {
                .flags = WRITABLE | PRELOADED,
                .address = DATA,
                .size = IMAGE_END - DATA,
                .file_offset = DATA - BASE,
                .file_size = (u32)(title_file_end - DATA),
                .name = image.data_name,
                .first_page_uses = &image.page_uses[1],
                .last_page_uses = &image.page_uses[2],
            },
        },
    .file_name = "default.xbe",
    .code_name = "code",
    .data_name = "data",
};
