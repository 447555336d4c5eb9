// Formats texts of the title with arguments of the title, as the console's printf does.
#pragma once

#include <string>

#include "guest/convention.h"
#include "guest/pointer.h"

/// The formatted text. Knows all of C's conversions and the console's own (%I64d, %ws, %Z); %n writes nothing.
/// Texts outside guest memory print as "(null)", and no format makes a text longer than 64 KB.
std::string format_text(Ptr<const char> format, Arguments arguments);

/// The values behind a text format, as a function's last parameter. C++ code passes one value, or several in braces:
/// text_draw(format, {level, name}). Original code pushes them, and does not tell how many there are.
class FormatValues {
  public:
    FormatValues() = default;
    template <class... Values>
    requires(sizeof...(Values) > 0 && (!std::is_pointer_v<Values> && ...)) FormatValues(Values... values) {
        static_assert((guest::word_count<guest::Promoted<Values>>() + ...) <= limit);
        u32* end = own_;
        (guest::write_words<guest::Promoted<Values>>(values, end), ...);
        count_ = static_cast<std::size_t>(end - own_);
    }

    static FormatValues on_stack(const u32* words) {
        FormatValues values;
        values.stack_ = words;
        return values;
    }

    const u32* begin() const { return stack_ ? stack_ : own_; }
    const u32* end() const { return stack_ ? nullptr : own_ + count_; }  // null: nobody knows

  private:
    static constexpr u32 limit = 16;

    u32 own_[limit];
    std::size_t count_ = 0;
    const u32* stack_ = nullptr;
};

template <>
consteval u32 guest::word_count<FormatValues>() {
    return 0;
}
template <>
inline FormatValues guest::receive<FormatValues>(const u32* words) {
    return FormatValues::on_stack(words);
}

/// Formats a text that people read, and that may have percent signs of its own, like "50% sure": what is no conversion,
/// or lacks its value, stays as it stands.
std::string format_message(Ptr<const char> format, const FormatValues& values);
