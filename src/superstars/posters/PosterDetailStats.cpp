// The panel of stats: talent, health, gems, chances, and what he teaches as a trainer.
#include "app/assets/ZQXSoundPlayer.h"
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/hub/EnhanceInfo.h"
#include "superstars/hub/RosterSuperstarDetailStatTileController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/posters/PosterManagementController.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/TemplateParts.h"

using Icon = EnhanceInfo::InfoType;

namespace {
struct StatLook {
    const char* title;
    Icon icon; // or that of a gem
    GemType gem;
    const char* explains; // its tooltip; those that have one are shares
};
}
// By StatType.
static constexpr StatLook kLooks[] = {{"!!TALENT_TITLE", Icon::UpTalent, GemType::None, nullptr},
    {"!!MAX_HEALTH", Icon::UpHealth, GemType::None, nullptr}, {"!!GEM_RED_NAME", Icon::None, GemType::Red, nullptr},
    {"!!GEM_BLUE_NAME", Icon::None, GemType::Blue, nullptr}, {"!!GEM_BLACK_NAME", Icon::None, GemType::Black, nullptr},
    {"!!GEM_GREEN_NAME", Icon::None, GemType::Green, nullptr}, {"!!GEM_YELLOW_NAME", Icon::None, GemType::Yellow, nullptr},
    {"!!GEM_PURPLE_NAME", Icon::None, GemType::Purple, nullptr},
    {"!!R41_GEMS_CRIT_CHANCE_NAME", Icon::CritGems, GemType::None, "!!R41_CRIT_GEMS_CHANCE_TOOLTIP"},
    {"!!R41_MOVES_CRIT_CHANCE_NAME", Icon::CritMoves, GemType::None, "!!R41_CRIT_MOVES_CHANCE_TOOLTIP"},
    {"!!R41_GEM_CRIT_DMG_NAME", Icon::CritDMGGems, GemType::None, "!!R41_CRIT_GEMS_DMG_TOOLTIP"},
    {"!!R41_MOVES_CRIT_DMG_NAME", Icon::CritDMGMoves, GemType::None, "!!R41_CRIT_MOVES_DMG_TOOLTIP"},
    {"!!R41_GEMS_DODGE_CHANCE_NAME", Icon::DodgeGems, GemType::None, "!!R41_DODGE_GEMS_CHANCE_TOOLTIP"},
    {"!!R41_MOVES_DODGE_CHANCE_NAME", Icon::DodgeMoves, GemType::None, "!!R41_DODGE_MOVES_CHANCE_TOOLTIP"},
    {"!!BUTTON_MOVES", Icon::NewMove, GemType::None, nullptr}};

PosterManagementController::Stats PosterManagementController::GetStats(const Ptr<WrestlerItem>& wrestler) const
{
    const WrestlerItem& w = *wrestler;
    const WrestlerData& row = *w.Form;
    std::array<int, 8> figures; // up to the gems
    if (showMax) {
        const auto best = New<WrestlerItem>(w.Form, 0);
        figures = {best->MaxOutWrestler(), row.MaxHP(), row.MaxPWR(), row.MaxAGI(), row.MaxATK(), row.MaxTEC(), row.MaxRES(), row.MaxCHT()};
    } else figures = {w.Talent(), w.HP(), w.PWR(), w.AGI(), w.ATK(), w.TEC(), w.RES(), w.CHT()};
    const int others[] = {w.CritGemChance(), w.CritMoveChance(), w.CritGemDmg(), w.CritMoveDmg(), w.DodgeGemChance(), w.DodgeMoveChance(),
        w.GetUnlockedAbilityCount()};
    Stats stats;
    for (size_t i = 0; i < StatTypeCount; i++) stats[i] = float(i < figures.size() ? figures[i] : others[i - figures.size()]);
    return stats;
}

void PosterManagementController::ShowInfo(const Ref<RosterSuperstarDetailStatTileController>& tile, const std::string& text)
{
    if (const Ref<ZQXSoundPlayer> player = ZQXSoundPlayer::Instance()) player->PlayOneShot(clickSound);
    UIToolTipController::Instance()->Show(tile->InfoButton(), statToolTipConfig, text, 200);
}

void PosterManagementController::PopulateStats()
{
    currStats = GetStats(currWrestler);
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    for (size_t i = 0; i < StatTypeCount; i++) {
        const StatLook& look = kLooks[i];
        const Ref<RosterSuperstarDetailStatTileController> tile = statTiles[i];
        const int value = int(currStats[i]);
        Callback<> info;
        if (look.explains)
            info = Bind(this, [tile, value, key = look.explains](
                                  PosterManagementController& self) { self.ShowInfo(tile, ZQXLocalization::Fill(key, value)); });
        else if (StatType(i) == StatType::Moves && movesToolTipTemplate)
            info = Bind(this, [tile](PosterManagementController& self) {
                UIToolTipController::Instance()->Show(tile->InfoButton(), self.statToolTipConfig, self.movesToolTipTemplate,
                    New<ScreenInfo>(ScreenInfo{{"wrestler", self.currWrestler}}), 200);
            });
        const Ptr<Sprite> icon =
            look.gem != GemType::None ? sprites->GetIconGemSprite(look.gem) : sprites->GetSSEnhanceTypeIcon(int(look.icon));
        tile->Populate({icon, ZQXLocalization::Get(look.title), look.explains != nullptr, info}, value, 0);
    }

    const BuffList skills =
        TrainerDataManager::GetFilteredBuff(TrainerDataManager::Instance().GetActiveBuffsAsTrainer(currWrestler->Form->GroupID(),
                                                int(currStats[size_t(StatType::Talent)]), TrainerDataManager::Order::ByTalent),
            TrainerData::TrainerType::User);
    for (const Ref<RosterSuperstarDetailStatTileController>& tile : trainerStatTiles) Switch(tile, false); // of whoever was shown before
    for (int k = 0; k < skills.Count(); k++) {
        const BuffData& skill = *skills[size_t(k)];
        const Ref<RosterSuperstarDetailStatTileController> tile = GetTrainerStatTileAt(k);
        const bool usesThird =
            skill.Effect == BuffEffectType::ReduceModifiedGemStrength || skill.Effect == BuffEffectType::ReduceSubmissionDuration;
        const bool isShare = skill.ParamType == BuffData::BuffParamType::Percent;
        const float value = (usesThird ? skill.Value3 : skill.Value) * (isShare ? 100 : 1);
        Switch(tile, true);
        tile->Populate({sprites->GetSSEnhanceTypeIcon(int(Icon::NewTrainerSkill)), ZQXLocalization::Get("!!TRAINER_SKILL"), isShare,
                           Bind(this, [tile, text = skill.Desc](PosterManagementController& self) { self.ShowInfo(tile, text); })},
            int(value), 0);
    }
}

Ref<RosterSuperstarDetailStatTileController> PosterManagementController::GetTrainerStatTileAt(int index)
{
    while (trainerStatTiles.Count() <= index)
        trainerStatTiles.Add(Instantiate(StatTileTemplate, statTileGroup)->GetComponent<RosterSuperstarDetailStatTileController>());
    return trainerStatTiles[size_t(index)];
}
