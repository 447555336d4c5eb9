// Programs with many calls, as the title has them. They are compiled twice: for the PC, by native_programs.cpp, and for
// the console's processor, as original code.
#include <stdbool.h>
#include <stdint.h>

typedef uint8_t byte;
typedef uint32_t word;

#define FUNCTION static __attribute__((noipa))  // really called, with its arguments on the stack

FUNCTION word fibonacci(word n) {
    return n < 2 ? n : fibonacci(n - 1) + fibonacci(n - 2);
}

// A machine with a stack, whose operations are functions in a table.
typedef struct {
    const byte* next;
    word stack[16];
    word depth;
    word rounds;
} Machine;

FUNCTION void push(Machine* machine, word value) {
    machine->stack[machine->depth++ & 15] = value;
}

FUNCTION word pop(Machine* machine) {
    return machine->stack[--machine->depth & 15];
}

FUNCTION void push_constant(Machine* machine) {
    push(machine, *machine->next++);
}

FUNCTION void add(Machine* machine) {
    const word value = pop(machine);
    push(machine, pop(machine) + value);
}

FUNCTION void multiply(Machine* machine) {
    const word value = pop(machine);
    push(machine, pop(machine) * value);
}

FUNCTION void repeat_program(Machine* machine) {
    const word length = *machine->next++;
    if (--machine->rounds) {
        machine->next -= length;
    }
}

static word interpret(word rounds) {
    static void (*const operations[])(Machine*) = {push_constant, add, multiply, repeat_program};
    static const byte end = 0xFF, program[] = {0, 7, 0, 3, 2, 1, 0, 5, 1, 3, 11, 0xFF};
    Machine machine = {program, {0}, 1, rounds};
    while (*machine.next != end) {
        operations[*machine.next++](&machine);
    }
    return pop(&machine);
}

// Sorting in an order that the caller gives.
typedef bool (*Order)(const word* a, const word* b);

FUNCTION bool is_less(const word* a, const word* b) {
    return *a < *b;
}

FUNCTION void exchange(word* a, word* b) {
    const word kept = *a;
    *a = *b;
    *b = kept;
}

FUNCTION void sort(word* begin, word* end, Order comes_first) {
    if (end - begin < 2) {
        return;
    }
    word* middle = begin;
    for (word* at = begin + 1; at != end; ++at) {
        if (comes_first(at, begin)) {
            exchange(++middle, at);
        }
    }
    exchange(begin, middle);
    sort(begin, middle, comes_first);
    sort(middle + 1, end, comes_first);
}

static word sort_numbers(word count) {
    word numbers[1000], number = 1;
    for (word i = 0; i < count; ++i) {
        numbers[i] = number = number * 1664525 + 1013904223;
    }
    const Order order = is_less;
    sort(numbers, numbers + count, order);
    return numbers[count / 2];
}

/// Runs one of the programs, at the begin of what the linker makes of them.
__attribute__((section("first"))) word run_program(word number, word size) {
    return number == 0 ? fibonacci(size) : number == 1 ? interpret(size) : sort_numbers(size);
}
