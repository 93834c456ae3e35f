/*
 * Keeps the downloaded texts as one snapshot: the bytes of the file, rows that are views into
 * them, and two indexes over the rows. ReadBytes builds a snapshot aside and swaps it in
 * atomically, and Clear swaps in an empty pointer. Each reader takes the current snapshot once and
 * works on that, so a load or unload in between can't pull the rows from under it.
 */
#include "data/LocalizationData.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "core/Language.h"
#include "data/FlatTable.h"
#include "data/tables/Localization_generated.h"
#include "engine/core/Guard.h"

// Whoever asks for a text can do without it, so texts that cannot be read are no error of theirs.
static void LoadOnFirstUse(DataTable& texts)
{
    if (texts.IsLoaded() || !SpindleLoadingUtils::IsLocalLocalizationExist()) return;
    Guarded(texts.GetName(), [&] { texts.LoadImmediate(); });
}

TABLE_(LocalizationDataManager, 0, "db_Localization.bin", TableFormat::Flat, LoadOnFirstUse(table))

LocalizationDataManager& LocalizationDataManager::Table()
{
    return static_cast<LocalizationDataManager&>(tableInstanceLocalizationDataManager());
}

// The rows point into bytes and the indexes point at the rows, so the three must live and end
// together.
struct LocalizationDataManager::Texts {
    std::shared_ptr<const std::string> bytes;
    List<LocalizationData> rows;
    // Of two rows with one key or id the later counts.
    RowIndex byKey{[](const void* row) { return static_cast<const LocalizationData*>(row)->Key; }};
    RowIndex byId{[](const void* row) { return static_cast<const LocalizationData*>(row)->ID; }};
};

void LocalizationDataManager::Clear() { std::atomic_store(&m_texts, std::shared_ptr<const Texts>()); }

void LocalizationDataManager::ReadBytes(std::shared_ptr<const std::string> bytes)
{
    const auto texts = std::make_shared<Texts>();
    texts->bytes = bytes;
    if (const auto* items = FlatRoot<LOCFlatBuffer>(*bytes).Items())
        for (const LOCFlatBufferDataRaw* item : *items) texts->rows.Add({View(item->ID()), View(item->Key()), View(item->Value())});
    texts->byKey.Reserve(texts->rows.size());
    texts->byId.Reserve(texts->rows.size());
    // Runs only once rows is complete, since adding a row could move the others and leave the
    // indexes with stale pointers.
    for (LocalizationData& row : texts->rows) {
        texts->byKey.Make(row.Key) = &row;
        texts->byId.Make(row.ID) = &row;
    }
    // Comes last, so a reader sees the old texts or all the new ones.
    std::atomic_store(&m_texts, std::shared_ptr<const Texts>(texts));
}

std::string LocalizationDataManager::GetKeyFromID(std::string_view id) const
{
    const Ptr<const Texts> texts = Current();
    const auto* row = static_cast<const LocalizationData*>(texts ? texts->byId.Find(id) : nullptr);
    // Returns a copy, since a view would end with the snapshot.
    return std::string(row ? row->Key : id);
}

Ptr<const LocalizationData> LocalizationDataManager::GetData(std::string_view key) const
{
    const Ptr<const Texts> texts = Current();
    const auto* row = static_cast<const LocalizationData*>(texts ? texts->byKey.Find(key) : nullptr);
    // Shares ownership of the whole snapshot, so the row and its text outlive a reload.
    return row ? Ptr<const LocalizationData>(texts, row) : nullptr;
}

Ptr<const LocalizationData> LocalizationDataManager::GetData(int position) const
{
    const Ptr<const Texts> texts = Current();
    if (!texts || position < 0 || position >= texts->rows.Count()) return nullptr;
    return {texts, &texts->rows[size_t(position)]};
}

int LocalizationDataManager::GetDataCount() const
{
    const Ptr<const Texts> texts = Current();
    return texts ? texts->rows.Count() : 0;
}

void LocalizationDataManager::PostLoadData() { Language::ReloadLanguage(); }
