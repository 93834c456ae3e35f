#pragma once
#include "engine/core/Any.h"
#include "engine/core/FieldType.h"

// Turns a member function into a plain one that takes its argument as an Any, so that it can be called by name.

// What a template, table or message gave, as the operation wants it. They throw WrongType.
double NumberIn(const Any& argument);
std::string TextIn(const Any& argument);
std::pair<Link*, void*> ObjectIn(const Any& argument, std::string_view className); // from a Ref<Object>, SceneObject or component

template <class P>
struct ArgumentReader {
    static P Read(const Any& argument)
    {
        if (const auto* same = argument.template Try<P>()) return static_cast<P>(*same);
        if constexpr (std::is_same_v<P, bool>) return NumberIn(argument) != 0;
        else if constexpr (std::is_arithmetic_v<P>) return static_cast<P>(NumberIn(argument));
        else if constexpr (std::is_enum_v<P>) return static_cast<P>(static_cast<long long>(NumberIn(argument)));
        else if constexpr (std::is_same_v<P, std::string>) return TextIn(argument);
        else return argument.template Get<P>(); // throws, naming both types
    }
};
template <class T>
struct ArgumentReader<Ref<T>> {
    static Ref<T> Read(const Any& argument)
    {
        if (const Ref<T>* same = argument.Try<Ref<T>>()) return *same;
        auto [link, object] = ObjectIn(argument, TypeNameOf<T>());
        return Ref<T>(link, object);
    }
};
template <>
struct ArgumentReader<Any> {
    static Any Read(const Any& argument) { return argument; }
};

template <class>
struct OperationShape;
template <class C, class R, class... P>
struct OperationShape<R (C::*)(P...)> {
    static_assert(sizeof...(P) <= 1, "an operation called by name takes one argument at most");
    template <auto operation>
    static void Call(void* self, const Any& argument)
    {
        C& object = *static_cast<C*>(self);
        auto run = [&]() -> R { return (object.*operation)(ArgumentReader<std::remove_cvref_t<P>>::Read(argument)...); };
        // A routine is started on its object: Routine.h knows how.
        if constexpr (requires(C& o, R r) { StartCalled(o, std::move(r)); }) StartCalled(object, run());
        else static_cast<void>(run());
    }
    static const FieldType* Argument()
    {
        if constexpr (sizeof...(P) == 1) return &FieldTypeOf<std::remove_cvref_t<P>...>();
        else return nullptr;
    }
};
template <class C, class R, class... P>
struct OperationShape<R (C::*)(P...) const> : OperationShape<R (C::*)(P...)> {};
template <class R, class... P>
struct OperationShape<R (*)(P...)> { // a static operation
    static_assert(sizeof...(P) <= 1, "an operation called by name takes one argument at most");
    template <auto operation>
    static void Call(void*, const Any& argument)
    {
        static_cast<void>(operation(ArgumentReader<std::remove_cvref_t<P>>::Read(argument)...));
    }
    static const FieldType* Argument()
    {
        if constexpr (sizeof...(P) == 1) return &FieldTypeOf<std::remove_cvref_t<P>...>();
        else return nullptr;
    }
};
template <auto operation>
void CallOperation(void* self, const Any& argument)
{
    OperationShape<decltype(operation)>::template Call<operation>(self, argument);
}
template <class F>
const FieldType* ArgumentOf(F)
{
    return OperationShape<F>::Argument();
}
