#include "factions/feud/FeudTeamInfo.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FeudTeamInfo)
{
    FIELDS(ShowTeamInfoPopupTween, HideTeamInfoPopupTween, sides, emblems, names, facts, warScores, brawlScores)
    BUTTONS(Hide)
}

void FeudTeamInfo::Toggle()
{
    if (m_isShown) return Hide();
    GetObject().SetActive(true);
    m_isShown = true;
    PlayTween(ShowTeamInfoPopupTween);
}
void FeudTeamInfo::Hide()
{
    if (std::exchange(m_isShown, false)) PlayTween(HideTeamInfoPopupTween);
}

void FeudTeamInfo::OnEnabled() { EverySecond(this, &FeudTeamInfo::Populate); }

void FeudTeamInfo::ShowScores(size_t side, int64_t warScore, const Ptr<FactionFeudMatchup>& brawl)
{
    warScores[side]->SetText(ZQXLocalization::Fill("!!FF_WHOLE_FEUD", ZQXLocalization::GetFormattedNumber(warScore)));
    Switch(brawlScores[side], bool(brawl));
    if (brawl)
        brawlScores[side]->SetText(
            ZQXLocalization::Fill("!!FF_THIS_BRAWL", ZQXLocalization::GetFormattedNumber(brawl->GetTotalCurrentBrawlScore())));
}

void FeudTeamInfo::Populate()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    const Ptr<FactionFeudMatchup>&own = feuds.curAllianceMatchup, &others = feuds.curOpponentMatchup;
    if (!AllianceManager::IsInFaction()) return Hide();
    const AllianceData& faction = *AllianceManager::Instance()->PlayerAlliance;
    const Ptr<FactionFeudMatchup> brawl = others ? own : nullptr;
    if (const Ptr<Sprite> emblem = AllianceLogoDataManager::GetSelfSprite()) emblems[0]->SetSprite(emblem);
    names[0]->SetText(Text::Literal(faction.Name));
    facts[0]->SetText(ZQXLocalization::Fill("!!FF_RANK_MEMBERS", faction.MemberCount, faction.Level));
    ShowScores(0, own ? own->factionWarScore : feuds.warScoreFaction, brawl);

    Switch(sides[1], bool(brawl));
    if (!brawl) return;
    emblems[1]->SetSprite(AllianceLogoDataManager::GetSprite(others->factionLogo));
    names[1]->SetText(Text::Literal(others->factionName));
    facts[1]->SetText(ZQXLocalization::Fill("!!FF_RANK_MEMBERS", others->factionCount, others->factionLevel));
    ShowScores(1, others->factionWarScore, others);
}
