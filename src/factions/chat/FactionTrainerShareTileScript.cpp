#include "factions/chat/FactionTrainerShareTileScript.h"

#include "battle/hud/Boost.h"
#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "social/MileStoneChatEntry.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/trainers/EntouragePreview.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionTrainerShareTileScript)
{
    FIELDS(userName, timeStamp, titleText, mainSSPortrait, trainerSSPortraits)
    FIELDS(boostInfoTemplate)
    OPTIONAL_FIELDS(lockIcons)
    BUTTONS(PopulateTooltipInfo)
}

static Ptr<WrestlerData> FindSuperstar(const std::string& id)
{
    return WrestlerDataManager::Instance().GetData(WrestlerMappingLTSDataManager::Instance().GetShortKey(id));
}

static void ShowPortrait(const Ref<Image>& image, const Ptr<WrestlerData>& superstar)
{
    Switch(image, bool(superstar));
    if (superstar) SharedSpritesHolder::Instance()->LoadWrestlerPortrait_R33(superstar->PortraitTexture(), image);
}

void FactionTrainerShareTileScript::UpdateImpl() { Write(timeStamp, data->chatInfo->GetTimeAgo()); }

// "id:talent," for each trainer, as a member has written it: who isn't known is passed over.
void FactionTrainerShareTileScript::PopulateImpl()
{
    m_trainers.clear();
    userName->SetText(Text::Literal(data->chatInfo->UserName + data->RoleInBrackets()));
    const auto entry = As<TrainerBuildsChatEntry>(data->chatInfo);
    const Ptr<WrestlerData> superstar = entry ? FindSuperstar(entry->SSID) : nullptr;
    ShowPortrait(mainSSPortrait, superstar);
    for (const Ref<Image>& portrait : trainerSSPortraits) Switch(portrait, false);
    titleText->SetText(superstar ? "" : Text::Literal(data->chatInfo->GetMessageWithPlayerBlocking()));
    if (!superstar) return;

    const std::string title = ReplaceAll(ZQXLocalization::Get("!!TRAINERS_SHARE_BUILD_V2"), "<color>", "<color=@amber>");
    titleText->SetText(ReplaceAll(title, "<ss_name>", ToUpper(superstar->Name())));
    for (size_t slot = 0; slot < lockIcons.size(); ++slot) Switch(lockIcons[slot], superstar->IsTrainerSlotLockedForWrestler(int(slot)));
    for (const std::string& part : Split(entry->Message, ',')) {
        const List<std::string> values = Split(part, ':');
        const Ptr<WrestlerData> trainer = values.size() >= 2 ? FindSuperstar(values[0]) : nullptr;
        if (!trainer || m_trainers.size() >= trainerSSPortraits.size()) continue;
        ShowPortrait(trainerSSPortraits[m_trainers.size()], trainer);
        m_trainers.Add(Trainer(trainer->ID, TFUtils::GetIntValue(values[1]), /*playerOwned=*/false, /*pvpOpponent=*/false).wrestler());
    }
}

void FactionTrainerShareTileScript::PopulateTooltipInfo()
{
    m_trainers.RemoveIf([](const Ptr<WrestlerItem>& trainer) { return !trainer; });
    List<Ptr<Boost>> boosts;
    for (const Ptr<BuffData>& buff : EntouragePreview::BuffsOf(m_trainers)) {
        boosts.Add(New<Boost>(buff->IconName, buff->Desc, buff->TrainerRarity, buff->TrainerTier, false));
        boosts.back()->Icon = buff->spIcon;
    }
    if (boosts.empty()) return;
    UIToolTipController::Instance()->Show(&GetObject(), {.tailDirection = UIToolTipController::TailDirection::Auto}, boostInfoTemplate,
        New<ScreenInfo>(ScreenInfo{{"Trainer", boosts}}));
}
