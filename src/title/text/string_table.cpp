// Reads text files whole and searches their entries one by one: there are few tables, and looking up is rare.
#include "title/text/string_table.h"

#include <algorithm>
#include <cstring>
#include <string>
#include <string_view>

#include "title/files/file_stream.h"
#include "title/system/heap.h"
#include "title/system/list_records.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Turns text files into string tables and finds texts by key. Loading reads the whole file into
// host memory, parses it into one run of keys and one of texts, each entry ended by a zero, and
// copies both into heap blocks that belong to the table. Loaded tables hang on one shared list,
// which a lookup walks from its head, so a key in a newer table hides the same key in an older
// one.
std::string read_file(Ptr<FileStream> file) {
    const GuestLocal<char[4096]> buffer;
    std::string contents;
    while (const u32 count = file_stream_read(file, buffer.ptr(), sizeof(*buffer))) {
        contents.append(*buffer, count);
    }
    return contents;
}

/// The keys and texts of a file, each with its end.
struct Entries {
    std::string keys, texts;
    u32 count = 0;

    // A line "OK", two blanks, "Yes" gives the key "OK" and the text "Yes"; "OK" alone gives an
    // empty text. Blanks at the end stay in the text.
    void add(std::string_view line) {
        constexpr std::string_view blanks = " \t";
        if (line.empty() || line[0] == ';') {
            return;
        }
        const std::string_view key = line.substr(0, line.find_first_of(blanks));
        line.remove_prefix(std::min(line.find_first_not_of(blanks, key.size()), line.size()));
        if (!key.empty() || !line.empty()) {
            keys.append(key) += '\0';
            texts.append(line) += '\0';
            ++count;
        }
    }
};

Entries read_entries(std::string contents) {
    constexpr std::size_t longest_line = 4095;
    // Without '\n', a '\r' is the one line end left to look for. A zero inside an entry would put
    // store() out of step with the count.
    std::erase_if(contents, [](char c) { return c == '\n' || c == '\0'; });
    Entries entries;
    for (std::size_t begin = 0; begin < contents.size();) {
        const std::size_t end = std::min(contents.find('\r', begin), contents.size());
        entries.add(std::string_view(contents).substr(begin, std::min(end - begin, longest_line)));
        begin = end + 1;
    }
    return entries;
}

/// Copies texts into a block of their own and makes the list of them; false when memory is short.
bool store(const std::string& texts, u32 count, Ptr<char>& block, Ptr<Ptr<char>>& list) {
    // Both pointers go straight into the table's fields, so after a failure the caller can free
    // what was obtained.
    block = heap_new<char>(static_cast<u32>(texts.size()));
    list = heap_new<Ptr<char>>(count);
    if (!block || !list) {
        return false;
    }
    std::memcpy(block.get(), texts.data(), texts.size());
    Ptr<char> text = block;
    for (u32 i = 0; i < count; ++i) {
        list[i] = text;
        // Steps over the zero: "a" and "bc" begin at offsets 0 and 2.
        text = text + static_cast<std::ptrdiff_t>(std::strlen(text.get()) + 1);
    }
    return true;
}

// Leaves the link alone, so a listed table must be unlinked first. The table goes last because it
// holds the other pointers.
void free_table(Ptr<StringTable> table) {
    heap_free(table->key_block);
    heap_free(table->texts);
    heap_free(table->keys);
    heap_free(table->text_block);
    heap_free(table);
}

}  // namespace

GUEST_FUNCTION(sub_00177690, string_table_reset_list);
void string_table_reset_list() {
    string_tables[0] = string_tables[1] = {};
}

GUEST_FUNCTION(sub_001776A0, string_table_load);
Ptr<StringTable> string_table_load(Ptr<char> file_name) {
    const Ptr<FileStream> file = file_stream_open(file_name);
    if (!file) {
        return nullptr;
    }
    const Entries entries = read_entries(read_file(file));
    file_stream_close(file);

    const Ptr<StringTable> table = heap_new<StringTable>();
    if (!table) {
        return nullptr;
    }
    table->count = entries.count;
    if (entries.count != 0 && (!store(entries.keys, entries.count, table->key_block, table->keys) ||
                               !store(entries.texts, entries.count, table->text_block, table->texts))) {
        free_table(table);
        return nullptr;
    }
    // Only a complete table is linked, so the failure paths above have nothing to unlink. A file
    // without entries still gives a table, with a count of 0.
    list_node_insert(*string_tables, table->link, table);
    return table;
}

GUEST_FUNCTION(sub_00177A00, string_table_find_text);
// The result points into the table's text block and ends with that table. Of equal keys in one
// file, the first wins.
Ptr<char> string_table_find_text(Ptr<char> key) {
    for (const Ptr<StringTable> table : records<StringTable>(*string_tables)) {
        for (u32 i = 0; i < table->count; ++i) {
            if (text_equals(table->keys[i], key)) {
                return table->texts[i];
            }
        }
    }
    return nullptr;
}

GUEST_FUNCTION(sub_001779C0, string_table_destroy);
void string_table_destroy(Ptr<StringTable> table) {
    list_node_unlink(table->link);
    free_table(table);
}

}  // namespace title
