/*
 * Keeps the game's preferences and credentials in memory, each as a Store with a JSON file of its
 * own in the persistent folder. Every access goes through Open, which loads the file when the
 * folder is not the one last used. A change only sets a mark with its time. Once per frame
 * SaveIfAsked looks at the marks and the asked flag, and hands a snapshot of the values to the
 * disk thread. A pause and the exit use SaveNow instead, which returns only after the writing has
 * been tried.
 */
#include "engine/system/Preferences.h"

#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Worker.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Frame.h"

#include <functional>
#include <utility>

namespace {

// Values by key in a file that only its owner can read.
class Store {
public:
    explicit Store(const char* name) : m_name(name) {}

    template <class T>
    std::optional<T> Get(std::string_view key)
    {
        const Value* value = Open().Find(key);
        if (!value) return std::nullopt;
        // Nothing is converted: a 3 stored as int has the kind Int32, so Get<float> finds nothing
        // and the caller's default is used.
        if constexpr (std::is_same_v<T, int>) return value->GetKind() == Value::Kind::Int32 ? std::optional(value->Int32()) : std::nullopt;
        else if constexpr (std::is_same_v<T, float>)
            return value->GetKind() == Value::Kind::Float ? std::optional(value->Float()) : std::nullopt;
        else return value->IsText() ? std::optional(value->Text()) : std::nullopt;
    }
    bool Has(std::string_view key) { return Open().Contains(key); }
    void Set(std::string_view key, Value value)
    {
        // Open comes before NoteChange, since loading another folder clears the mark and would
        // lose a change noted earlier.
        Open().Set(key, std::move(value));
        NoteChange();
    }
    void Delete(std::string_view key)
    {
        // Deleting a key that isn't there leaves the file alone.
        if (Open().Remove(key)) NoteChange();
    }
    void DeleteAll()
    {
        Open().clear();
        NoteChange();
    }
    // A phone that dies takes no more with it than the last seconds.
    bool IsDue() const { return m_changed && Clock::Real() > m_changedAt + 5; }
    bool IsWriting() const { return m_writing.has_value(); }
    // On another thread: a phone's disk can take longer than a frame.
    void Save()
    {
        // One write at a time, so that an older snapshot can't land on top of a newer one. What
        // changed meanwhile stays marked for a later call.
        if (!m_changed || m_writing) return;
        m_writing = Worker::Disk().Do(TakeChanges());
        m_writing->Then([this](bool isWritten) { EndWriting(isWritten); });
    }
    void SaveNow()
    {
        // The write under way has to end first, since both go to the same path. If it failed, it
        // has set the mark again, and the next line writes the values on this thread.
        FinishWriting();
        if (m_changed) EndWriting(TakeChanges()());
    }

private:
    static constexpr std::string_view kNumbers = "numbers", kRealNumbers = "real numbers", kTexts = "texts";

    // One stray byte would make the whole file unreadable.
    static std::string AsUtf8(std::string_view text) { return FromUtf16(ToUtf16(text)); }

    void NoteChange()
    {
        // Only the first change since the last snapshot sets the time. With changes at 10 s and 14
        // s the store is due after 15 s, so steady changes can't put off the saving for ever.
        if (!std::exchange(m_changed, true)) m_changedAt = Clock::Real();
    }
    // A call for any thread that writes the values as they are now, and says whether it could.
    std::function<bool()> TakeChanges()
    {
        // Cleared before the write, not after it, so that a change made while the disk is busy
        // marks the store again.
        m_changed = false;
        m_changedAt = Clock::Real(); // while the disk is full, the next attempt can wait, too
        // JSON has one kind of number, so each kind has a section of its own.
        ValueMap numbers, realNumbers, texts;
        for (const auto& [key, value] : m_values) {
            if (value.IsText()) texts.Set(AsUtf8(key), AsUtf8(value.Text()));
            else if (value.GetKind() == Value::Kind::Float) realNumbers.Set(AsUtf8(key), value);
            else numbers.Set(AsUtf8(key), value);
        }
        ValueMap file;
        if (!numbers.empty()) file.Set(kNumbers, numbers);
        if (!realNumbers.empty()) file.Set(kRealNumbers, realNumbers);
        if (!texts.empty()) file.Set(kTexts, texts);
        // Path and text are built here and captured by value, so the other thread never touches
        // the store.
        return [path = m_folder + m_name, text = Json::Write(file, Json::Layout::Indented)] {
            return Guarded(path, [&] { Files::Write(path, text, Files::Access::OwnerOnly); });
        };
    }
    void EndWriting(bool isWritten)
    {
        m_writing.reset();
        // The values are still in memory, so the mark alone is enough for another attempt.
        if (!isWritten) m_changed = true;
    }
    void FinishWriting()
    {
        const auto wait = [](Promise<bool> writing) -> Routine { co_await writing; };
        // The game ends, and the disk has not come to it.
        if (m_writing && !Guarded(m_name, [&] { RunToEnd(wait(*m_writing)); })) EndWriting(false);
    }
    ValueMap& Open()
    {
        if (m_folder != Files::PersistentFolder()) {
            // The old folder's write ends before the mark is cleared below. Otherwise its failure
            // could mark the values of the new folder as changed.
            FinishWriting();
            m_folder = Files::PersistentFolder();
            m_changed = false;
            m_values.clear();
            Load(m_folder + m_name);
        }
        return m_values;
    }
    void Load(const std::string& path)
    {
        std::string text;
        // Without a file the store starts empty.
        if (!Files::TryRead(path, text)) return;
        try {
            Value file = Json::Parse(text);
            const auto section = [&](std::string_view name) { return file.Contains(name) ? file[name].Map() : ValueMap(); };
            // Filled aside and moved over at the end, so that an error halfway leaves the store
            // empty, not half loaded.
            ValueMap values;
            // The section decides the kind: a 2 under the real numbers comes back as a float,
            // however it is spelled in the file.
            for (const auto& [key, value] : section(kNumbers)) values.Set(key, value.To<int>());
            for (const auto& [key, value] : section(kRealNumbers)) values.Set(key, value.To<float>());
            for (const auto& [key, value] : section(kTexts)) values.Set(key, value.Text());
            m_values = std::move(values);
        } catch (const ValueError&) {
            LogWarning(path + " is damaged and was kept as " + path + ".damaged");
            // Moved out of the way, because the next save writes to the same path.
            Guarded("damaged file", [&] { Files::Move(path, path + ".damaged"); });
        }
    }

    const std::string m_name;
    std::string m_folder; // the values are those of this folder
    ValueMap m_values;
    bool m_changed = false;
    double m_changedAt = 0;
    // Set while a write is on its way; EndWriting empties it.
    std::optional<Promise<bool>> m_writing;
};

// The constructors only keep the names. The folder is asked for at the first access, not while
// statics are being set up.
Store preferences("/preferences.json"), credentials("/credentials.json");
bool saveAsked;

void SaveIfAsked()
{
    if (!saveAsked && !preferences.IsDue() && !credentials.IsDue()) return;
    // Save does nothing while its store is writing. Dropping the request now would leave the new
    // changes waiting until they are due.
    if (preferences.IsWriting() || credentials.IsWriting()) return; // the next frame asks again
    saveAsked = false;
    preferences.Save();
    credentials.Save();
}
void SaveNow()
{
    saveAsked = false;
    preferences.SaveNow();
    credentials.SaveNow();
}
void SaveOnPause(bool paused)
{
    if (paused) SaveNow();
}
// Initialising this constant is what registers the three handlers. Each one is added only if the
// one before it returned true.
const bool hooked = OnStep(FrameStep::Saving, SaveIfAsked) && App::onPause.Add(SaveOnPause) && App::onExit.Add(SaveNow);
}

int Preferences::GetInt(std::string_view key, int otherwise) { return preferences.Get<int>(key).value_or(otherwise); }
float Preferences::GetFloat(std::string_view key, float otherwise) { return preferences.Get<float>(key).value_or(otherwise); }
std::string Preferences::GetText(std::string_view key, std::string_view otherwise)
{
    return preferences.Get<std::string>(key).value_or(std::string(otherwise));
}
void Preferences::SetInt(std::string_view key, int value) { preferences.Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { preferences.Set(key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) { preferences.Set(key, value); }
bool Preferences::Has(std::string_view key) { return preferences.Has(key); }
void Preferences::Delete(std::string_view key) { preferences.Delete(key); }
void Preferences::DeleteAll() { preferences.DeleteAll(); }
// Only leaves a request, so many calls in one frame lead to a single write.
void Preferences::Save() { saveAsked = true; }

std::optional<std::string> Credentials::Get(std::string_view key) { return credentials.Get<std::string>(key); }
void Credentials::Set(std::string_view key, std::string_view text)
{
    credentials.Set(key, text);
    saveAsked = true;
}
void Credentials::Delete(std::string_view key)
{
    credentials.Delete(key);
    saveAsked = true;
}
