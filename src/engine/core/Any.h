#pragma once
#include "engine/core/Ptr.h"
#include <string>

struct WrongType : std::runtime_error {
    using runtime_error::runtime_error;
};
[[noreturn]] void ThrowWrongType(const std::type_info& held, const std::type_info& asked);

// One value of any type: bus data, screen parameters, arguments of operations called by name.
// Reading another type throws. Enumerations count as int, texts as std::string.
class Any {
    template <class T>
    struct Stored {
        using Plain = std::remove_cvref_t<T>;
        using Type = std::conditional_t<std::is_enum_v<Plain>, int,
            std::conditional_t<std::is_convertible_v<Plain, const char*>, std::string, Plain>>;
    };
    template <class T>
    using StoredAs = typename Stored<T>::Type;

public:
    Any() = default;
    Any(std::nullptr_t) {}
    template <class T>
        requires(!std::is_same_v<std::remove_cvref_t<T>, Any>)
    Any(T&& value) : Any(new StoredAs<T>(StoredAs<T>(std::forward<T>(value))), &Delete<StoredAs<T>>, typeid(StoredAs<T>))
    {
    }

    explicit operator bool() const { return m_value.get() != nullptr; }
    const std::type_info& Type() const { return m_type ? *m_type : typeid(void); }
    template <class T>
    bool Is() const
    {
        return m_type && *m_type == typeid(StoredAs<T>);
    }

    // The value, or none when it is of another type.
    template <class T>
    const StoredAs<T>* Try() const
    {
        return Is<T>() ? static_cast<const StoredAs<T>*>(m_value.get()) : nullptr;
    }
    template <class T>
    T Get() const
    {
        const StoredAs<T>* value = Try<T>();
        if (!value) ThrowWrongType(Type(), typeid(StoredAs<T>));
        return static_cast<T>(*value);
    }
    template <class T>
    T Get(T otherwise) const
    {
        const StoredAs<T>* value = Try<T>();
        return value ? static_cast<T>(*value) : otherwise;
    }

private:
    Any(const void* value, void (*destroy)(const void*), const std::type_info& type);
    template <class T>
    static void Delete(const void* value)
    {
        delete static_cast<const T*>(value);
    }

    std::shared_ptr<const void> m_value;
    const std::type_info* m_type = nullptr;
};
