#include "superstars/mentors/MentorRows.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/CurrencyData.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/mentors/MentorBonusIcon.h"
#include "superstars/mentors/MentorTitle_R49.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

// ---- Sections

int MentorCollectionSectionData::GetOwnerMentorCount() const
{
    return int(std::ranges::count_if(listMentor, [](const auto& mentor) { return mentor->mentorState != MentorState::NotAvailable; }));
}

static int RankOf(const MentorCollectionSectionData& section)
{
    constexpr std::string_view kFirst[] = {"EM_Score_Feud_Perc", "EM_Score_Showdown_Perc", "EM_Score_Stipulation_Perc"};
    const std::string_view buff = section.mentorItemData->trainerData ? section.mentorItemData->trainerData->BuffID() : "";
    return int(std::ranges::find(kFirst, buff) - std::begin(kFirst));
}
static std::string CurrencyKey(const MentorCollectionSectionData& section)
{
    const Ptr<CurrencyData>& currency = section.mentorItemData->CurrencyBuff;
    return currency ? currency->CurrencyNameUnlocalized() : "";
}
bool MentorSectionComparer::operator()(const Ptr<MentorCollectionSectionData>& a, const Ptr<MentorCollectionSectionData>& b) const
{
    if (const int first = RankOf(*a), second = RankOf(*b); first != second) return first < second;
    return CompareLinguistic(CurrencyKey(*a), CurrencyKey(*b)) < 0;
}

DESCRIBE(MentorCollectionSectionRow_R49)
{
    TEMPLATE("Prefabs/frontEnd_mentor_collection_section_row_r49");
    FIELDS(sectionName, sectionIcon)
    OPTIONAL_FIELDS(arrow)
    BUTTONS(OnTapCollapse)
}

void MentorCollectionSectionRow_R49::Populate(
    const Ptr<MentorCollectionSectionData>& section, Callback<Ptr<MentorCollectionSectionData>> tapped)
{
    sectionData = section;
    CollapseCallback = std::move(tapped);
    const Ptr<TrainerData>& kind = section->mentorItemData->trainerData;
    const std::string title = kind ? kind->MentorCollectionName() : "";
    Write(sectionName, ReplaceAll(ReplaceAll(title, "<current>", Grouped(section->GetOwnerMentorCount())), "<total>",
                           Grouped(section->listMentor.Count())));
    sectionIcon->Show(kind);
    if (arrow) arrow->SetLocalEulerAngles({0, 0, section->IsHide ? 90.0f : 0.0f});
}

// ---- Pairs

DESCRIBE(MentorCollectionRow_R49)
{
    TEMPLATE("Prefabs/frontEnd_mentor_collection_row_r49");
    FIELD(listMentorTitle).Size(MentorCollectionRowData::kTiles);
}

List<Ptr<MultiViewScrollerData>> MentorCollectionRowData::InPairs(
    const List<Ptr<MentorItemData>>& mentors, Callback<> recruited, Callback<const Ref<MentorTitle_R49>&> selected)
{
    List<Ptr<MultiViewScrollerData>> rows;
    for (int first = 0; first < mentors.Count(); first += kTiles) {
        const auto row = New<MentorCollectionRowData>();
        row->Mentors.assign(mentors.begin() + first, mentors.begin() + std::min(first + kTiles, mentors.Count()));
        row->DataPopulateCallback = [recruited, selected](Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> data, Ref<SceneObject> cell) {
            cell->GetComponent<MentorCollectionRow_R49>()->Populate(As<MentorCollectionRowData>(data)->Mentors, recruited, selected);
        };
        rows.Add(row);
    }
    return rows;
}

void MentorCollectionRow_R49::Populate(
    const List<Ptr<MentorItemData>>& mentors, const Callback<>& recruited, const Callback<const Ref<MentorTitle_R49>&>& selected)
{
    for (int i = 0; i < listMentorTitle.Count(); ++i) {
        Switch(listMentorTitle[i], i < mentors.Count());
        if (i < mentors.Count()) listMentorTitle[i]->Populate(mentors[i], recruited, selected);
    }
}
void MentorCollectionRow_R49::UpdateUI()
{
    for (const Ref<MentorTitle_R49>& tile : listMentorTitle)
        if (tile->GetObject().IsActive()) tile->UpdateStatusButton();
}
void MentorCollectionRow_R49::PlayEquipVFX()
{
    for (const Ref<MentorTitle_R49>& tile : listMentorTitle)
        if (tile->GetObject().IsActive()) tile->PlayEquipVFX();
}

void MentorCollectionRow_R49::InEach(const MultiViewScrollerController& list, void (MentorCollectionRow_R49::*call)())
{
    for (const Ref<SceneObject>& cell : list.GetActiveCells())
        if (const Ref<MentorCollectionRow_R49> row = cell->GetComponent<MentorCollectionRow_R49>()) ((*row).*call)();
}

// ---- Figures

DESCRIBE(MentorStatTile_R49)
{
    TEMPLATE("Prefabs/frontEnd_mentor_stat_row_r49");
    FIELDS(mTile, scoreIcon, lbBuff, mentorName, averagePerMatch, totalEarned, factionOwned)
    OPTIONAL_FIELDS(gemClassIcon)
}

// How many members of the player's faction have him. The server may not have counted the player.
static std::string OwnersOf(const MentorItemData& mentor)
{
    if (!AllianceManager::IsInFaction()) return ZQXLocalization::Get("!!FACTION_NOT_IN_FACTION");
    const int known = mentor.FactionMentor > 0 ? mentor.FactionMentor : int(mentor.mentorState != MentorState::NotAvailable);
    return Format("{0}/{1}", known, AllianceManager::Instance()->PlayerAlliance->MemberIds.Count());
}

Ptr<Material> PaleLook()
{
    const auto look = New<Material>();
    look->SetFloat("_Saturation", 0.3f);
    return look;
}

void MentorStatTile_R49::Populate(const MentorItemData& mentor)
{
    const bool isOwned = mentor.mentorState != MentorState::NotAvailable;
    mTile->TileMode = WrestlerTileMode::RosterInventoryGreyedout;
    mTile->Populate(mentor.wrestler);
    mTile->SetWrestlerPortraitSaturation(isOwned || mentor.canRecruitSS ? nullptr : PaleLook());
    mTile->SetActiveShardProgress(!isOwned);
    mTile->SetTalentGroup(isOwned);
    mTile->SetButtonInteractability(false);

    Write(mentorName, mentor.wrestlerGroup->Name());
    Write(lbBuff, MentorBonusIcon::AmountOf(mentor));
    scoreIcon->Show(mentor.trainerData);
    const GemType gem = mentor.trainerData ? mentor.trainerData->classGemType() : GemType::Rainbow;
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    Switch(gemClassIcon, sprites && gem != GemType::Rainbow);
    if (gemClassIcon && sprites && gem != GemType::Rainbow) gemClassIcon->SetSprite(sprites->GetClassGemSprite(gem));

    const double average = mentor.TotalMatch > 0 ? RoundHalfEven(double(mentor.TotalBoost / mentor.TotalMatch)) : 0;
    Write(averagePerMatch, ZQXLocalization::Fill("!!R49_MENTOR_STAT_AVG_MATCH", average));
    Write(totalEarned, ZQXLocalization::Fill("!!R49_MENTOR_STAT_TOTAL_BOOSTED", mentor.TotalBoost));
    Write(factionOwned, ZQXLocalization::Fill("!!R49_MENTOR_STAT_FACTION_OWNED", OwnersOf(mentor)));
}
