#include "superstars/skins/NewSkinsStackManager.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Event.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Map.h"
#include "engine/core/Reset.h"
#include "engine/system/Preferences.h"
#include "superstars/rows/SkinData.h"

#include <optional>

static constexpr std::string_view NEW_SKINS_KEY = "zqx_skin_stack";

static std::optional<Map<std::string, bool>> s_newSkins; // whether one still waits to be unveiled; read on first use
static Event<int> s_onCountChanged;
static Map<std::string, Event<SkinStackType>> s_onChanged;
static const OnReload s_reset([] {
    s_newSkins.reset();
    s_onCountChanged.Clear();
    s_onChanged.clear();
});

static Map<std::string, bool>& NewSkins()
{
    if (s_newSkins) return *s_newSkins;
    s_newSkins.emplace();
    const std::string text = Preferences::GetText(NEW_SKINS_KEY);
    if (text.empty()) return *s_newSkins;
    Value stored;
    if (!Json::TryParse(text, stored) || !stored.IsMap()) LogWarning("The list of new skins cannot be read: " + text.substr(0, 100));
    else
        for (const auto& [skin, isWaiting] : stored.Map()) s_newSkins->Set(skin, isWaiting.To<bool>());
    return *s_newSkins;
}

static void Save()
{
    Value stored = ValueMap{};
    for (const auto& [skin, isWaiting] : NewSkins()) stored.Set(skin, isWaiting);
    Preferences::SetText(NEW_SKINS_KEY, Json::Write(stored));
}

static void Tell(const std::string& skinID, SkinStackType type)
{
    s_onCountChanged(NewSkins().Count());
    if (const Event<SkinStackType>* changed = s_onChanged.Find(skinID)) (*changed)(type);
}

SkinStackType NewSkinsStackManager::GetStackType(std::string_view skinID)
{
    if (IsNew(skinID)) return SkinStackType::New;
    const bool isOwned = PlayerInfoScript::Resources().Skins.Any([&](const Ptr<SkinData>& skin) { return skin->ID == skinID; });
    return isOwned ? SkinStackType::None : SkinStackType::Locked;
}
bool NewSkinsStackManager::IsNew(std::string_view skinID) { return NewSkins().Contains(skinID); }
int NewSkinsStackManager::GetNewSkinCount() { return NewSkins().Count(); }

void NewSkinsStackManager::Add(std::string_view skinID)
{
    if (skinID.empty() || IsNew(skinID)) return;
    const std::string skin(skinID);
    NewSkins().Set(skin, true);
    Save();
    Tell(skin, SkinStackType::New);
}

void NewSkinsStackManager::Remove(std::string_view skinID)
{
    if (!IsNew(skinID)) return;
    const std::string skin(skinID);
    NewSkins().Remove(skin);
    Save();
    Tell(skin, SkinStackType::None);
}
void NewSkinsStackManager::Remove(const List<std::string>& skinIDs)
{
    for (const std::string& skin : skinIDs) Remove(skin);
}

List<std::string> NewSkinsStackManager::GetSkinIDsForUnlockPresentation(std::string_view ssGroupID)
{
    List<std::string> waiting;
    for (const auto& [skin, isWaiting] : NewSkins()) {
        if (!isWaiting) continue;
        if (!ssGroupID.empty()) {
            const Ptr<SkinData> row = SkinDataManager::Instance().GetData(skin);
            if (!row || row->SSGroupID() != ssGroupID) continue;
        }
        waiting.Add(skin);
    }
    return waiting;
}
void NewSkinsStackManager::SetUnlockPresentationPlayed(std::string_view skinID)
{
    if (!NewSkins().Get(skinID)) return;
    NewSkins().Set(std::string(skinID), false);
    Save();
}

void NewSkinsStackManager::SubscribeToNewSkinCountChanged(const Callback<int>& listener) { s_onCountChanged += listener; }
void NewSkinsStackManager::UnsubscribeFromNewSkinCountChanged(const Callback<int>& listener) { s_onCountChanged -= listener; }
void NewSkinsStackManager::SubscribeToChanged(std::string_view skinID, const Callback<SkinStackType>& listener)
{
    s_onChanged.Make(skinID) += listener;
}
void NewSkinsStackManager::UnsubscribeFromChanged(std::string_view skinID, const Callback<SkinStackType>& listener)
{
    if (Event<SkinStackType>* changed = s_onChanged.Find(skinID)) *changed -= listener;
}
