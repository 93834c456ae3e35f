/*
 * Unpacks an Any into what a function called by name expects. An empty argument is read by kind:
 * it gives an empty text or a null object, while for a number it is left to Get.
 */
#include "engine/core/OperationCall.h"

#include "engine/core/ClassInfo.h"

double NumberIn(const Any& argument)
{
    if (auto* v = argument.Try<int>()) return *v;
    if (auto* v = argument.Try<bool>()) return *v;
    if (auto* v = argument.Try<float>()) return *v;
    if (auto* v = argument.Try<double>()) return *v;
    if (auto* v = argument.Try<int64_t>()) return double(*v);
    return argument.Get<double>(); // throws, naming both types
}

std::string TextIn(const Any& argument)
{
    if (!argument) return {};
    return argument.Get<std::string>();
}

std::pair<Link*, void*> ObjectIn(const Any& argument, std::string_view className)
{
    if (!argument) return {nullptr, nullptr};
    Ref<Object> object = argument.Get<Ref<Object>>();
    if (!object) return {nullptr, nullptr};
    const ClassInfo* wanted = ClassInfo::Find(className);
    if (!wanted || !object->GetClass().Is(*wanted))
        throw WrongType("no " + std::string(className) + " but " + std::string(object->GetClass().Name()));
    // Cast gives the address as the wanted class sees it; the caller builds its Ref from both.
    return {object->GetLink(), wanted->Cast(object.get())};
}
