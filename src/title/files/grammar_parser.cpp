// Keeps the tree of known sections and keywords, and walks through definition files along it.
#include "title/files/grammar_parser.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <string_view>
#include <vector>

#include "title/files/file_path.h"
#include "title/files/file_stream.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

constexpr Ptr<Ptr<GrammarSection>> grammar_root{0x373CE8};  // null while no module has a section

// Line has one place more than this, for the null that ends the list.
constexpr u32 argument_limit = 127;

// One line serves for a whole file, and the arguments point into its text. A handler must copy
// what it wants to keep, as the next line overwrites it.
struct Line {
    char text[1024];  // without spaces and tabs before the first "("
    Ptr<char> arguments[argument_limit + 1];
};

/// A section that is open at the present line. Without a grammar section it is unknown, and so is all inside it.
struct OpenSection {
    Ptr<GrammarSection> grammar;
    Ptr<void> object;
};

struct Parser {
    Ptr<GrammarSection> top;  // the only section that may be at the top; null: all may
    // The first entry stands for the file itself, with the root section and the caller's object.
    // It is never closed, so back() can be used at any time.
    std::vector<OpenSection> open;
};

/// The bytes of a file, one by one.
class Input {
  public:
    explicit Input(Ptr<FileStream> file) : file_(file) {}

    /// Returns the next byte, or -1 at the end.
    int next() {
        // Everything fetched has been handed out, so the next bytes are read. A file of 300 bytes
        // arrives as 256, 44 and then 0, which leaves both numbers 0 and gives -1 from then on.
        if (position_ == count_) {
            position_ = 0;
            count_ = file_stream_read(file_, bytes_.ptr(), sizeof(*bytes_));
        }
        return count_ == 0 ? -1 : (*bytes_)[position_++];
    }

  private:
    Ptr<FileStream> file_;
    GuestLocal<u8[256]> bytes_;
    u32 position_ = 0, count_ = 0;
};

/// Reads one line; returns false at the end of the file.
bool read_line(Input& input, Line& line, Ptr<char> file_name) {
    constexpr u32 longest = sizeof(line.text) - 1;
    u32 length = 0;
    bool has_arguments = false;
    int byte;
    // A carriage return ends a line, and line feeds are dropped wherever they stand. "a\r\nb\r\n"
    // gives "a" and "b"; the last line feed alone is no line.
    while ((byte = input.next()) >= 0 && byte != '\r') {
        // Blanks vanish only before the bracket: "  set price (a b)" becomes "setprice(a b)". So
        // names of sections and keywords are compared without blanks, and parse_line finds its
        // marks at the first character.
        if (byte == '\n' || (!has_arguments && (byte == ' ' || byte == '\t'))) {
            continue;
        }
        has_arguments |= byte == '(';
        if (length < longest) {
            line.text[length] = static_cast<char>(byte);
        }
        // Counting goes on when the text is full, so that the whole line is consumed and its
        // excess length noticed below.
        ++length;
    }
    line.text[std::min(length, longest)] = '\0';
    if (length > longest) {
        std::fprintf(stderr, "[GRAMMAR] %s: a line is too long, and skipped: %.40s...\n",
                     archive_path_of(file_name).c_str(), line.text);
        // An empty text is passed over by parse_line, while the result stays true and reading goes
        // on.
        line.text[0] = '\0';
    }
    // A last line without a carriage return still counts if it has any text.
    return byte >= 0 || length > 0;
}

void open_section(Parser& parser, Ptr<char> name) {
    const OpenSection parent = parser.open.back();
    Ptr<GrammarSection> section = parent.grammar ? grammar_section_find(parent.grammar, name) : nullptr;
    // Only sections directly in the file are held to `top`; deeper ones are free. Another section
    // is treated as unknown, so its contents are passed over.
    if (parser.open.size() == 1 && parser.top && section != parser.top) {
        section = nullptr;
    }
    const AnyCallback open = section ? section->open : nullptr;
    // Unknown sections are pushed as well, or their closing brace would close the parent. The open
    // callback makes the section's object from the parent's; without a callback the object is
    // null.
    parser.open.push_back({section, open ? open.as<Ptr<void>(Ptr<void>)>()(parent.object) : nullptr});
}

void close_section(Parser& parser) {
    // A closing brace too many is ignored, which keeps the first entry in place.
    if (parser.open.size() == 1) {
        return;
    }
    const OpenSection section = parser.open.back();
    // The close callback gets the object that the section's own open callback returned, not the
    // parent's.
    if (section.grammar && section.grammar->close) {
        section.grammar->close.as<void(Ptr<void>)>()(section.object);
    }
    parser.open.pop_back();
}

/// Splits the text behind the "(" in place; returns false when there are too many arguments.
bool split_arguments(Ptr<char> text, Ptr<char>* out) {
    // Arguments stay where they are and are ended by terminators written into the text. `3, {a,
    // b}, x` gives "3", "a, b" and "x": within braces a comma is plain text. Empty brackets give
    // one empty argument, not none.
    u32 count = 0;
    const auto skip_spaces = [&] { text += static_cast<std::ptrdiff_t>(std::strspn(text.get(), " ")); };
    for (bool has_more = true; has_more;) {
        // Checked before anything is stored, so 127 arguments and the closing null just fit.
        if (count == argument_limit) {
            return false;
        }
        skip_spaces();
        const bool is_braced = *text == '{';
        text += is_braced;
        const Ptr<char> begin = text;
        text += static_cast<std::ptrdiff_t>(std::strcspn(text.get(), is_braced ? "}" : ",)"));
        Ptr<char> end = text;
        if (is_braced) {
            // An unclosed brace runs to the end of the line, and there is nothing to step over.
            text += *text != '\0';
            skip_spaces();
        } else {
            // Spaces before the separator do not belong to the argument; those within braces stay.
            while (end > begin && end[-1] == ' ') {
                --end;
            }
        }
        // This must be read before the terminator is written, since `end` is often the separator
        // itself.
        has_more = *text != '\0' && *text != ')';
        text += has_more;
        *end = '\0';
        out[count++] = begin;
    }
    out[count] = nullptr;
    return true;
}

// The terminator in place of the bracket leaves just the keyword's name in line.text, and the
// arguments begin behind it. Unknown keywords are passed over silently.
void call_keyword(const OpenSection& section, Line& line, char* bracket) {
    *bracket = '\0';
    const Ptr<char> name = Ptr<char>::of(line.text[0]);
    const Ptr<GrammarKeyword> keyword = section.grammar ? grammar_keyword_find(section.grammar, name) : nullptr;
    if (!keyword || !keyword->handler) {
        return;
    }
    char* const arguments = bracket + 1;
    if (const std::size_t length = std::strlen(arguments)) {
        // The last character goes, whatever it is. When something follows the bracket, as in
        // "set(5) // x", split_arguments still stops at the ")".
        arguments[length - 1] = '\0';  // the closing bracket
    }
    if (split_arguments(Ptr<char>::of(*arguments), line.arguments)) {
        // The object may be null, in an unknown section's child or without an open callback;
        // handlers bound by GRAMMAR_KEYWORD are then not called.
        keyword->handler.as<void(Ptr<void>, Ptr<Ptr<char>>)>()(section.object, Ptr<Ptr<char>>::of(line.arguments[0]));
    } else {
        std::fprintf(stderr, "[GRAMMAR] a keyword has too many arguments, and is skipped: %s\n", line.text);
    }
}

void parse_line(Parser& parser, Line& line) {
    const char* const text = line.text;
    if (text[0] == '\0' || text[0] == '{' || std::strncmp(text, "//", 2) == 0) {
        return;  // a section opens with its name, braces or not
    }
    // Braces are tested before brackets, and the rest of such a line is ignored. What has no
    // bracket at all opens a section, so its name must stand alone on the line.
    if (text[0] == '}') {
        close_section(parser);
    } else if (char* const bracket = std::strchr(line.text, '(')) {
        call_keyword(parser.open.back(), line, bracket);
    } else {
        open_section(parser, Ptr<char>::of(line.text[0]));
    }
}

/// Adds a pointer to an array that grows by one place; returns false when there is no memory.
template <class T>
bool append(Ptr<Ptr<T>>& array, u32& count, Ptr<T> item) {
    // Going from 3 to 4 pointers asks for 16 bytes. On failure the array and its count stay as
    // they were, and the item still belongs to the caller. A null item, from a failed allocation,
    // fails the same way.
    const u32 size = (count + 1) * static_cast<u32>(sizeof(item));
    const Ptr<Ptr<T>> grown = item ? heap_resize(array, size).template as<Ptr<T>>() : nullptr;
    if (!grown) {
        return false;
    }
    array = grown;
    array[count++] = item;
    return true;
}

template <class T>
Ptr<T> find(Ptr<Ptr<T>> items, u32 count, Ptr<char> name) {
    // The first match wins, so of two entries with the same name the earlier one is found.
    for (u32 i = 0; i < count; ++i) {
        if (text_equals(items[i]->name, name)) {
            return items[i];
        }
    }
    return nullptr;
}

// Names are cut to 63 characters.
void copy_name(char (&out)[64], Ptr<char> name) {
    std::snprintf(out, sizeof(out), "%s", name.get());
}

}  // namespace

GUEST_FUNCTION(sub_0017FCC0, grammar_parse_file);
void grammar_parse_file(Ptr<char> file_name, Ptr<void> object) {
    grammar_parse_section(file_name, nullptr, object);
}

void grammar_parse_section(Ptr<char> file_name, Ptr<GrammarSection> section, Ptr<void> object) {
    const Ptr<FileStream> file = file_stream_open(file_name);
    if (!file) {
        std::fprintf(stderr, "[GRAMMAR] there is no %s\n", archive_path_of(file_name).c_str());
        return;
    }
    // Sections directly in the file get `object` as their parent's object. While the root is null,
    // every section is unknown and the file is read without effect.
    Parser parser{.top = section, .open = {{*grammar_root, object}}};
    Input input(file);
    const GuestLocal<Line> line;
    while (read_line(input, *line, file_name)) {
        parse_line(parser, *line);
    }
    if (parser.open.size() > 1) {
        std::fprintf(stderr, "[GRAMMAR] %s is cut off\n", archive_path_of(file_name).c_str());
    }
    // Closing runs the close callbacks, innermost first. When no section was asked for, the ones
    // left open are dropped without them.
    while (section && parser.open.size() > 1) {
        close_section(parser);  // what the file has begun is used
    }
    file_stream_close(file);
}

GUEST_FUNCTION(sub_0017FA00, grammar_section_add);
Ptr<GrammarSection> grammar_section_add(Ptr<GrammarSection> parent, Ptr<char> name, AnyCallback open,
                                        AnyCallback close) {
    if (!parent) {
        // The root is made on demand for the first section without a parent, and
        // grammar_section_destroy removes it with the last.
        if (!*grammar_root) {
            *grammar_root = heap_new<GrammarSection>();
        }
        parent = *grammar_root;
    }
    const Ptr<GrammarSection> section = heap_new<GrammarSection>();
    // Joining the parent's array comes first, as it can fail; the fields are filled in once the
    // section is sure to stay.
    if (!parent || !append(parent->sections, parent->section_count, section)) {
        heap_free(section);
        return nullptr;
    }
    copy_name(section->name, name);
    section->open = open;
    section->close = close;
    section->parent = parent;
    return section;
}

GUEST_FUNCTION(sub_0017FB60, grammar_keyword_add);
u32 grammar_keyword_add(Ptr<GrammarSection> section, Ptr<char> name, AnyCallback handler) {
    if (!section) {
        return 0;
    }
    const Ptr<GrammarKeyword> keyword = heap_new<GrammarKeyword>();
    if (append(section->keywords, section->keyword_count, keyword)) {
        copy_name(keyword->name, name);
        keyword->handler = handler;
    } else {
        heap_free(keyword);
    }
    // The count tells how it went: with 4 keywords before, 5 means added and still 4 means no
    // memory.
    return section->keyword_count;
}

Ptr<GrammarSection> grammar_section_define(Ptr<GrammarSection> parent, Ptr<char> name, AnyCallback open,
                                           AnyCallback close, std::initializer_list<GrammarKeywordRow> keywords) {
    const Ptr<GrammarSection> section = grammar_section_add(parent, name, open, close);
    for (const GrammarKeywordRow& keyword : keywords) {
        // When the section could not be made, it is null and each of these calls does nothing.
        grammar_keyword_add(section, keyword.name, keyword.handler);
    }
    return section;
}

GUEST_FUNCTION(sub_0017FAE0, grammar_section_find);
Ptr<GrammarSection> grammar_section_find(Ptr<GrammarSection> section, Ptr<char> name) {
    return find(section->sections, section->section_count, name);
}

GUEST_FUNCTION(sub_0017FB20, grammar_keyword_find);
Ptr<GrammarKeyword> grammar_keyword_find(Ptr<GrammarSection> section, Ptr<char> name) {
    return find(section->keywords, section->keyword_count, name);
}

GUEST_FUNCTION(sub_0017FBD0, grammar_section_destroy);
void grammar_section_destroy(Ptr<GrammarSection> section) {
    const Ptr<GrammarSection> parent = section->parent;
    // Each child takes itself out of the array, so the next one moves to place 0. The count is
    // taken beforehand because the root is freed together with its last child and must not be read
    // after that.
    for (u32 left = section->section_count; left > 0; --left) {
        grammar_section_destroy(section->sections[0]);
    }
    if (!parent) {
        return;  // the root, which has gone with its last section
    }
    for (u32 i = 0; i < section->keyword_count; ++i) {
        heap_free(section->keywords[i]);
    }
    heap_free(section->sections);
    heap_free(section->keywords);

    const Ptr<Ptr<GrammarSection>> end = parent->sections + parent->section_count;
    // The later sections move up and keep their order: A, B, C without B becomes A, C with a count
    // of 2. The array keeps its size until append resizes it.
    const auto last = std::remove(parent->sections.get(), end.get(), section);
    parent->section_count = static_cast<u32>(last - parent->sections.get());
    heap_free(section);

    if (parent == *grammar_root && parent->section_count == 0) {
        heap_free(parent->sections);
        heap_free(parent);
        *grammar_root = nullptr;
    }
}

GUEST_FUNCTION(sub_0016F540, grammar_pass_parent);
// As an open callback this lets a section's keywords work on the parent's object; with no callback
// they would get null.
Ptr<void> grammar_pass_parent(Ptr<void> parent) {
    return parent;
}

GUEST_FUNCTION(sub_00170710, grammar_copy_name);
void grammar_copy_name(Ptr<char> record, GrammarArguments arguments) {
    // The record must begin with 32 bytes for the name, of which 31 are characters. Without an
    // argument the old name stays.
    constexpr std::size_t size = 32;
    if (record && arguments[0]) {
        std::snprintf(record.get(), size, "%s", arguments[0].get());
    }
}

u32 grammar_count_arguments(GrammarArguments arguments) {
    u32 count = 0;
    // Relies on the null that split_arguments puts behind the last argument.
    while (arguments[count]) {
        ++count;
    }
    return count;
}

s32 grammar_read_integer(Ptr<char> text) {
    // Reading stops at the first character that is no digit: "12abc" gives 12, "3.7" gives 3 and
    // "abc" gives 0.
    return text ? static_cast<s32>(std::strtol(text.get(), nullptr, 10)) : 0;
}

f32 grammar_read_number(Ptr<char> text) {
    // Only what the title's own library reads: no "nan". And in no language of the player's: strtod would take a comma
    // for the point while some library of his desktop has that set.
    std::string_view number(text ? text.get() : "", text ? std::strspn(text.get(), " \t+-.0123456789eE") : 0);
    // from_chars takes neither leading blanks nor a plus sign, so "+1.5" must become "1.5". When
    // nothing else is there, the search finds no place, and the minimum limits the cut to the
    // whole text.
    number.remove_prefix(std::min(number.find_first_not_of(" \t+"), number.size()));
    f64 value = 0;
    // The value stays 0 when no number can be read or when it is out of range, as with "1e999".
    std::from_chars(number.data(), number.data() + number.size(), value);
    return static_cast<f32>(value);
}

}  // namespace title
