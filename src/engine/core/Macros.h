#pragma once

// FOR_EACH(M, a, b, c) writes M(a) M(b) M(c), up to 80 items. The preprocessor cannot loop, so each step leaves the next one
// unexpanded, and RESCAN reads the result again and again. Every further level would make each use four times as slow.
#define FOR_EACH(macro, ...) __VA_OPT__(RESCAN3(FOR_EACH_STEP(macro, __VA_ARGS__)))
#define FOR_EACH_STEP(macro, first, ...) macro(first) __VA_OPT__(FOR_EACH_AGAIN FOR_EACH_PARENS(macro, __VA_ARGS__))
#define FOR_EACH_AGAIN() FOR_EACH_STEP
#define FOR_EACH_PARENS ()
#define RESCAN3(...) RESCAN2(RESCAN2(RESCAN2(RESCAN2(__VA_ARGS__))))
#define RESCAN2(...) RESCAN1(RESCAN1(RESCAN1(RESCAN1(__VA_ARGS__))))
#define RESCAN1(...) RESCAN0(RESCAN0(RESCAN0(RESCAN0(__VA_ARGS__))))
#define RESCAN0(...) __VA_ARGS__

#define JOIN(a, b) JOIN_(a, b)
#define JOIN_(a, b) a##b
