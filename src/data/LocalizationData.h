#pragma once
#include "data/DataManager.h"

// A downloaded text, or a whole sheet of texts as XML.
class LocalizationData {
public:
    std::string_view XMLString() const { return Value; } // of a row that holds a sheet

    std::string_view ID;  // such as a "!!" text key
    std::string_view Key; // by which it is looked up
    std::string_view Value;
};

// The downloaded texts. A load builds them aside and publishes them in one step, since the loading bar reads texts every frame.
class LocalizationDataManager : public DataTable {
public:
    // Loads the texts of an earlier download when they are first asked for.
    static LocalizationDataManager& Instance();
    static LocalizationDataManager& Table(); // as it stands

    std::string GetKeyFromID(std::string_view id) const; // the id itself when it has none
    Ptr<const LocalizationData> GetData(std::string_view key) const;
    Ptr<const LocalizationData> GetData(int position) const;
    bool ContainsKey(std::string_view key) const { return bool(GetData(key)); }
    int GetDataCount() const override;
    void PostLoadData() override; // the language runtime builds its sheets anew

protected:
    void Clear() override;
    void ReadBytes(std::shared_ptr<const std::string> bytes) override;

private:
    struct Texts;
    Ptr<const Texts> Current() const { return std::atomic_load(&m_texts); }

    std::shared_ptr<const Texts> m_texts; // replaced atomically
};
