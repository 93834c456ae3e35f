#pragma once
#include "engine/core/ClassInfo.h"

// Fields that a template may leave empty, in a class description: OPTIONAL_FIELDS(badge, timer)
#define OPTIONAL_FIELD_(member) FIELD(member).Optional();
#define OPTIONAL_FIELDS(...) FOR_EACH(OPTIONAL_FIELD_, __VA_ARGS__)
