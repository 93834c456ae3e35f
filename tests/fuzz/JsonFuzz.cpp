#include "engine/core/Json.h"
#include "Fuzz.h"

#include <cstdlib>

// What was read must be written so that it reads the same again.
FUZZ
{
    const Value value = Json::Parse(bytes);
    if (!(Json::Parse(Json::Write(value)) == value)) abort();
}
