// Whether a menu of the program itself is open: the settings overlay, the start page or the travel window.
#pragma once

#include <atomic>

/// Set by who shows such a menu. Meanwhile the game gets no input.
inline std::atomic<bool> menu_is_open = false;

/// The start page, before the game begins.
inline std::atomic<bool> start_page_is_open = false;

namespace app {

inline bool MenuOpen() {
    return menu_is_open;
}

inline bool StartMenuOpen() {
    return start_page_is_open;
}

}  // namespace app

inline int vexa_MenuOpen() {
    return app::MenuOpen();
}
