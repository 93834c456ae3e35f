#pragma once
#include "data/MiscParams.h"
#include "data/Record.h"
#include "engine/core/Callback.h"

// How one setting of the table gets into MiscParams. The file holds nothing but texts; the list in Tunable.cpp has a row for each.
class Tunable {
public:
    // Turns a text into a field. It throws when it cannot, or leaves the field as it is.
    template <class T>
    using Reader = void (*)(const std::string& text, T& field);
    enum class IfAbsent { Stop, KeepOldValue };

    // A number, a switch or a text. When it is absent or cannot be read, it gets the default.
    template <class T>
    Tunable(const char* key, T MiscParams::* field, std::type_identity_t<T> otherwise)
        : m_key(key), m_read([=](const Record& file, MiscParams& params) { file.Read(key, params.*field, otherwise); })
    {
    }
    Tunable(const char* key, int* classWide, int otherwise)
        : m_key(key), m_read([=](const Record& file, MiscParams&) { file.Read(key, *classWide, otherwise); })
    {
    }

    // A text in a form of its own. When it is absent, the reader gets the default.
    template <class T>
    Tunable(const char* key, T MiscParams::* field, const char* otherwise, Reader<T> read)
        : m_key(key), m_read([=](const Record& file, MiscParams& params) { read(file.Text(key, otherwise), params.*field); })
    {
    }
    // The same without a default.
    template <class T>
    Tunable(const char* key, T MiscParams::* field, IfAbsent ifAbsent, Reader<T> read)
        : m_key(key), m_read([=](const Record& file, MiscParams& params) {
              if (file.Has(key)) read(file.Text(key), params.*field);
              else if (ifAbsent == IfAbsent::Stop) throw MissingKey("it is missing");
          })
    {
    }
    // A text that fills several fields.
    Tunable(const char* key, const char* otherwise, Reader<MiscParams> read)
        : m_key(key), m_read([=](const Record& file, MiscParams& params) { read(file.Text(key, otherwise), params); })
    {
    }
    // A family of keys, such as one for each rarity. The name is for the log.
    Tunable(const char* name, void (*read)(const Record& file, MiscParams& params)) : m_key(name), m_read(read) {}

    // Reads all settings in their order. One that throws is logged and ends the reading: those behind it keep their old values.
    static void ReadAll(const Record& file, MiscParams& params);

private:
    const char* m_key;
    Callback<const Record&, MiscParams&> m_read;
};
