// What the game calls in the harbour, and nobody has written yet: here it gets an answer that does no harm. Whoever
// writes one of these functions takes it out.
#include "title/title_data.h"
#include "title_functions.h"

// Rooms without light sources of their own
void* load_light_data(const char* name) {
    (void)name;
    return &no_light_data;
}
void release_light_data(const char* name, void* data) {
    (void)name, (void)data;
}
void register_light_data(void) {
    resource_type_register(light_data_extension, load_light_data, release_light_data);
}
void unregister_light_data(void) {
    resource_type_unregister(light_data_extension);
}
TITLE_FUNCTION(0x000ECDF0, register_light_data);    // light_table_init
TITLE_FUNCTION(0x000ECE40, unregister_light_data);  // light_table_shutdown
