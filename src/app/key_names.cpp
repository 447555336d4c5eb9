// Finds names of key codes and codes of names.
#include "app/key_names.h"

#include <cctype>
#include <cstdio>
#include <cstdlib>

#include <strings.h>

#include "platform/input_event.h"

namespace app {

namespace key = platform::key;

// Serves both directions, and both look here first. Digits, letters and function keys are missing
// because their names are worked out from the code.
static constexpr struct {
    u32 code;
    const char* name;
} key_names[] = {
    {key::None, "none"},
    {key::Mouse1, "Mouse1"},
    {key::Mouse2, "Mouse2"},
    {key::Mouse3, "Mouse3"},
    {key::Mouse4, "Mouse4"},
    {key::Mouse5, "Mouse5"},
    {key::Backspace, "Backspace"},
    {key::Tab, "Tab"},
    {key::Enter, "Enter"},
    {key::Shift, "Shift"},
    {key::Ctrl, "Ctrl"},
    {key::Alt, "Alt"},
    {key::Pause, "Pause"},
    {key::CapsLock, "CapsLock"},
    {key::Escape, "Escape"},
    {key::Space, "Space"},
    {key::PageUp, "PageUp"},
    {key::PageDown, "PageDown"},
    {key::End, "End"},
    {key::Home, "Home"},
    {key::Left, "Left"},
    {key::Up, "Up"},
    {key::Right, "Right"},
    {key::Down, "Down"},
    {key::PrintScreen, "PrintScreen"},
    {key::Insert, "Insert"},
    {key::Delete, "Delete"},
    {key::ContextMenu, "Menu"},
    {key::NumLock, "NumLock"},
    {key::ScrollLock, "ScrollLock"},
    {key::Num0, "Num0"},
    {key::Num0 + 1, "Num1"},
    {key::Num0 + 2, "Num2"},
    {key::Num0 + 3, "Num3"},
    {key::Num0 + 4, "Num4"},
    {key::Num0 + 5, "Num5"},
    {key::Num0 + 6, "Num6"},
    {key::Num0 + 7, "Num7"},
    {key::Num0 + 8, "Num8"},
    {key::Num0 + 9, "Num9"},
    {key::NumMultiply, "NumMultiply"},
    {key::NumPlus, "NumPlus"},
    {key::NumMinus, "NumMinus"},
    {key::NumDecimal, "NumDecimal"},
    {key::NumDivide, "NumDivide"},
    {key::Semicolon, "Semicolon"},
    {key::Equals, "Equals"},
    {key::Comma, "Comma"},
    {key::Minus, "Minus"},
    {key::Period, "Period"},
    {key::Slash, "Slash"},
    {key::Backquote, "Backquote"},
    {key::LeftBracket, "LeftBracket"},
    {key::Backslash, "Backslash"},
    {key::RightBracket, "RightBracket"},
    {key::Quote, "Quote"},
};

// Both directions rely on the codes from F1 on being consecutive.
static constexpr u32 function_keys = 24;

// Such a key has the code of its ASCII character, letters in upper case; key_of_name converts
// small ones before it asks.
static bool is_digit_or_letter(u32 code) {
    return (code >= '0' && code <= '9') || (code >= 'A' && code <= 'Z');
}

const char* name_of_key(u32 code) {
    for (const auto& [known, name] : key_names) {
        if (known == code) {
            return name;
        }
    }
    // One buffer for each thread, so threads don't overwrite each other's names. The longest text,
    // "0x" with eight digits, fits. Names from the table don't use it.
    static thread_local char text[16];
    if (is_digit_or_letter(code)) {
        std::snprintf(text, sizeof(text), "%c", static_cast<char>(code));
    } else if (code >= key::F1 && code < key::F1 + function_keys) {
        std::snprintf(text, sizeof(text), "F%u", code - key::F1 + 1);
    } else {
        // A code without a name remains readable for key_of_name if it is from 1 to 255: 7 would
        // become "0x07" and 7 again.
        std::snprintf(text, sizeof(text), "0x%02X", code);
    }
    return text;
}

s32 key_of_name(const char* name) {
    // A null or empty name means no key, just as "none" does.
    if (!name || !*name) {
        return key::None;
    }
    for (const auto& [code, known] : key_names) {
        if (strcasecmp(known, name) == 0) {
            return static_cast<s32>(code);
        }
    }
    // A single character is settled here: "a" gives 65, the code of 'A', and "," gives -1, since
    // punctuation goes by its name in the table. So "F" alone is the letter.
    if (!name[1]) {
        const int code = std::toupper(static_cast<u8>(*name));
        return is_digit_or_letter(static_cast<u32>(code)) ? code : -1;
    }
    char* end;
    // The digit is checked first because strtoul would also take blanks and signs. "F12" gives F1
    // + 11; "F25" and "F1x" give -1, the latter because text is left over.
    if (std::toupper(static_cast<u8>(*name)) == 'F' && std::isdigit(static_cast<u8>(name[1]))) {
        const unsigned long number = std::strtoul(name + 1, &end, 10);
        return !*end && number >= 1 && number <= function_keys ? static_cast<s32>(key::F1 + number - 1) : -1;
    }
    if (strncasecmp(name, "0x", 2) == 0) {
        const unsigned long code = std::strtoul(name, &end, 16);
        // Zero is refused, so "0x00" is unknown and not "none". "0x" alone fails as well: strtoul
        // reads just the 0 and stops at the x.
        return !*end && code >= 1 && code <= 255 ? static_cast<s32>(code) : -1;
    }
    return -1;
}

}  // namespace app
