// Throwing and reporting errors, kept out of the headers that every source reads.
#include "engine/core/Any.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Map.h"

#include <cstdlib>
#include <cxxabi.h>
#if __has_feature(address_sanitizer)
#include <sanitizer/common_interface_defs.h>
#endif

static std::string TypeName(const char* mangled)
{
    int status = 0;
    char* name = abi::__cxa_demangle(mangled, nullptr, nullptr, &status);
    std::string text = status == 0 ? name : mangled;
    std::free(name);
    return text;
}

void ReportException(std::string_view origin)
{
    try {
        throw;
    } catch (const std::exception& error) {
        Log(Severity::Error, TypeName(typeid(error).name()) + ": " + error.what(), origin);
    } catch (...) {
        Log(Severity::Error, "unknown exception", origin);
    }
}

// Whoever looks for such an error sees how it came about, with sanitizers and TRACE_ERRORS=1.
static void PrintRoad()
{
#if __has_feature(address_sanitizer)
    static const bool isWanted = std::getenv("TRACE_ERRORS");
    if (isWanted) __sanitizer_print_stack_trace();
#endif
}

void ThrowMissing(const char* function)
{
    // "void ThrowMissing() [T = Image]" names the class that was missing, complete or not.
    std::string_view text = function;
    size_t start = text.find("T = ");
    std::string name(start == text.npos ? text : text.substr(start + 4, text.size() - start - 5));
    PrintRoad();
    throw MissingReference("no " + name);
}
void ThrowNotInside(long long index, size_t size)
{
    PrintRoad();
    throw NotInside("no position " + std::to_string(index) + " in a list of " + std::to_string(size));
}
void ThrowNoKey(std::string_view key) { throw NotInside("no key '" + std::string(key) + "'"); }
void ThrowKeyExists(std::string_view key) { throw std::invalid_argument("key '" + std::string(key) + "' exists already"); }
void ThrowWrongType(const std::type_info& held, const std::type_info& asked)
{
    throw WrongType("holds " + TypeName(held.name()) + ", asked for " + TypeName(asked.name()));
}
