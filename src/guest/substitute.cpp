// Decides which functions the image lacks.
#include "guest/substitute.h"

namespace guest {

// Function-local, since substitutes are made while the program's other static objects still are.
static std::vector<Substitute*>& substitutes() {
    static std::vector<Substitute*> list;
    return list;
}

Substitute::Substitute(u32 address, const char* name, HostFunction entry, const void* function)
    : address_(address), name_(name), entry_(entry), function_(function) {
    substitutes().push_back(this);
}

void Substitute::choose() {
    const u8 first_byte = *host(address_);
    const bool is_missing = first_byte == missing_function || first_byte == 0;
    if (is_missing && !binding_) {
        binding_.emplace(address_, name_, entry_, function_);
    } else if (!is_missing && binding_) {
        unbind(*binding_);
        binding_.reset();
    }
}

void choose_substitutes() {
    for (Substitute* substitute : substitutes()) {
        substitute->choose();
    }
}

}  // namespace guest
