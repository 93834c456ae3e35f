#include "data/LocalizationData.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "core/Language.h"
#include "data/FlatTable.h"
#include "data/tables/Localization_generated.h"
#include "engine/system/Files.h"

TABLE_(LocalizationDataManager, 0, "db_Localization.bin", TableFormat::Flat,
       if (!table.IsLoaded() && Files::Exists(SpindleLoadingUtils::GetLocalizationZipPath())) table.LoadImmediate())

LocalizationDataManager& LocalizationDataManager::Table() { return static_cast<LocalizationDataManager&>(TableEntry::Find("LocalizationDataManager")); }

std::shared_ptr<const LocalizationDataManager::Texts> LocalizationDataManager::Current() const { return std::atomic_load(&m_texts); }

void LocalizationDataManager::Clear() { std::atomic_store(&m_texts, std::shared_ptr<const Texts>()); }

void LocalizationDataManager::ReadBytes(std::shared_ptr<const std::string> bytes)
{
    auto texts = std::make_shared<Texts>();
    texts->bytes = bytes;
    if (const auto* items = FlatRoot<LOCFlatBuffer>(*bytes, "LocalizationDataManager").Items()) {
        texts->items.assign(items->begin(), items->end());
        for (size_t i = 0; i < texts->items.size(); ++i) {
            const LOCFlatBufferDataRaw* item = texts->items[i];
            texts->byKey.Set(View(item->Key()), int(i));
            texts->keyOfId.Set(View(item->ID()), View(item->Key()));
        }
    }
    std::atomic_store(&m_texts, std::shared_ptr<const Texts>(texts));
}

std::string LocalizationDataManager::GetKeyFromID(std::string_view id) const
{
    auto texts = Current();
    const std::string_view* key = texts ? texts->keyOfId.Find(id) : nullptr;
    return std::string(key ? *key : id);
}

Ptr<LocalizationData> LocalizationDataManager::GetData(int position) const
{
    auto texts = Current();
    if (!texts || position < 0 || size_t(position) >= texts->items.size()) return nullptr;
    struct Held : LocalizationData {
        std::shared_ptr<const Texts> texts;
    };
    const LOCFlatBufferDataRaw* item = texts->items[size_t(position)];
    auto row = std::make_shared<Held>();
    row->ID = View(item->ID());
    row->Key = View(item->Key());
    row->Value = View(item->Value());
    row->texts = std::move(texts);
    return Ptr<LocalizationData>(std::move(row));
}

Ptr<LocalizationData> LocalizationDataManager::GetData(std::string_view key, bool)
{
    auto texts = Current();
    const int* position = texts ? texts->byKey.Find(key) : nullptr;
    return position ? GetData(*position) : nullptr;
}
bool LocalizationDataManager::ContainsKey(std::string_view key) const
{
    auto texts = Current();
    return texts && texts->byKey.Contains(key);
}
int LocalizationDataManager::GetDataCount() const
{
    auto texts = Current();
    return texts ? int(texts->items.size()) : 0;
}

void LocalizationDataManager::PostLoadData() { Language::ReloadLanguage(); }
