// Guest memory for the length of a scope, taken from the thread's guest stack.
#pragma once

#include <cstring>
#include <string_view>
#include <type_traits>

#include "guest/pointer.h"
#include "guest/registers.h"

/// A zeroed object that title functions can reach by its address: GuestLocal<Vec3> corner; corner->x = 1;
template <class T>
class GuestLocal {
  public:
    GuestLocal() : stack_before_(g_esp) {
        g_esp = (g_esp - static_cast<u32>(sizeof(T))) & ~15u;
        object_ = Ptr<T>{g_esp};
        std::memset(static_cast<void*>(object_.get()), 0, sizeof(T));
    }
    explicit GuestLocal(const T& value) : GuestLocal() { *object_ = value; }
    ~GuestLocal() { g_esp = stack_before_; }
    GuestLocal(const GuestLocal&) = delete;
    GuestLocal& operator=(const GuestLocal&) = delete;

    T& operator*() const { return *object_; }
    T* operator->() const { return object_.get(); }
    Ptr<T> ptr() const { return object_; }
    template <class U>
    requires std::is_convertible_v<T*, U*>
    operator Ptr<U>() const { return object_; }

  private:
    Ptr<T> object_;
    u32 stack_before_;
};

/// A text of the host where the title can read it: file_path_exists(GuestText("data\\level.dat"));
class GuestText {
  public:
    explicit GuestText(std::string_view text) : stack_before_(g_esp) {
        g_esp = (g_esp - static_cast<u32>(text.size() + 1)) & ~3u;
        text_ = Ptr<char>{g_esp};
        std::memcpy(text_.get(), text.data(), text.size());
        text_[static_cast<std::ptrdiff_t>(text.size())] = '\0';
    }
    ~GuestText() { g_esp = stack_before_; }
    GuestText(const GuestText&) = delete;
    GuestText& operator=(const GuestText&) = delete;

    template <class U>
    requires std::is_convertible_v<char*, U*>
    operator Ptr<U>() const { return text_; }

  private:
    Ptr<char> text_;
    u32 stack_before_;
};
