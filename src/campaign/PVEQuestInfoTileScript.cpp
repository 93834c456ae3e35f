/*
 * Runs the panel that presents one quest of the campaign map and leads on to the match
 * preparation. PopulatePVEPrep is its centre: PushRoutine and OnFocus hand it a map node, and the
 * other methods read the quest and chapter from m_node. A quest in a ticketed chapter that is not
 * joined yet takes a longer way, from OnClickGo through Join to the server, and from the join
 * event through OpenAfterReset to OpenPreparation. mInfoWindowActive tells whether the panel is
 * shown, while m_isJoining and m_isOpening keep a second press from starting the same thing again.
 */
#include "campaign/PVEQuestInfoTileScript.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/MatchRules.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "battle/rules/SpecialMatchTypeMethods.h"
#include "campaign/CampaignEvents.h"
#include "campaign/CampaignRequests.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/PVECircuitSelectController.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "campaign/TourSelectController.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Log.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusIconCylinder_R44.h"
#include "items/InventoryItem.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "store/purchase/LKIAPManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/RecruitOffers.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

static const ScreenFacts s_facts("frontEnd_event_info", {.menusOnTop = {{MenuType::RBEEvent}},
                                                            .barWhenLeft = TitleBarStays::WhenClosing,
                                                            .barWhenItComes = TitleBarStays::Always,
                                                            .title = &TopMenuTitleBarController::ShowTourAndScore,
                                                            .preload = 6});

// The optional fields may be missing from a template, which is why GuaranteedEranedIcon,
// entryIcon, contestBonus and ambushButton are tested before they are used.
DESCRIBE(PVEQuestInfoTileScript)
{
    TEMPLATE("Prefabs/frontEnd_event_info");
    FIELD(foes).Size(3);
    FIELD(stars).Size(3);
    FIELDS(ShowTween, HideTween, rewards, rewardTilePrefab, title, subtitle, goButton, goLabel)
    OPTIONAL_FIELDS(
        GuaranteedEranedIcon, talentText, ambushButton, rulesButton, entryPrice, entryAmount, entryIcon, contestBonus, mTorvoQuestBadges)
    BUTTONS(OnClickGo, OnClickAmbush, OnClickRules)
}

// Read afresh on each call, so a refresh of the panel picks up a difficulty that was changed
// meanwhile.
static int Difficulty() { return PlayerInfoScript::Player().GameDifficulty; }

static void HoldMap(bool isHeld)
{
    if (MapCylinderController::HasInstance()) MapCylinderController::Instance()->SetQuestSelected(isHeld);
}

// ---- The stack

void PVEQuestInfoTileScript::Setup()
{
    ICMultiplayerEvent::OnJoinChapterR46 += Bind(this, [](PVEQuestInfoTileScript& self) {
        // The event is shared, so m_isJoining tells whether this panel asked for the join.
        // Lowering it here also tells the reply callback in Join that the join went through.
        if (std::exchange(self.m_isJoining, false)) self.StartRoutine(self.OpenAfterReset());
    });
}

Routine PVEQuestInfoTileScript::PushRoutine(Ptr<ScreenInfo> info)
{
    // Both flags may be left from an earlier visit. With mInfoWindowActive still up,
    // PopulatePVEPrep would fill the panel but not play ShowTween.
    m_isJoining = mInfoWindowActive = false;
    PopulatePVEPrep(info ? info->TryGet<Ptr<MapNodeClass>>("MapNodeData") : nullptr);
    co_await UIScreen::PushRoutine(info);
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons(); // the panel lies there
}

Routine PVEQuestInfoTileScript::PopRoutine()
{
    mInfoWindowActive = false;
    HoldMap(false);
    return UIScreen::PopRoutine();
}

// The flag has to fall before PopulatePVEPrep runs, since that slides the panel in only when it
// finds the flag down. Under a mere popup the flag stays up, and the contents are refreshed in
// place.
void PVEQuestInfoTileScript::OnFocus()
{
    if (!PreventTweens) mInfoWindowActive = false; // it has slid out, unless only a popup lay over it
    UIScreen::OnFocus();
    HoldMap(false);
    if (m_node) PopulatePVEPrep(m_node); // the player may have won it, or switched to the other foes
}

// ---- Which quest

Ptr<QuestData> PVEQuestInfoTileScript::GetLastSelectedQuest() const { return m_node ? m_node->Quest : nullptr; }
bool PVEQuestInfoTileScript::IsQuestSelected(std::string_view questId) const
{
    // m_node outlives the closing of the panel, so the quest alone does not prove that it is still
    // on show.
    return mInfoWindowActive && GetLastSelectedQuest() && GetLastSelectedQuest()->ID == questId;
}
bool PVEQuestInfoTileScript::IsAnyTweenActive() const
{
    const auto isPlaying = [](const Ref<UITweenController>& tween) { return tween && tween->AnyTweenPlaying(); };
    return isPlaying(ShowTween) || isPlaying(HideTween);
}

Ptr<ChapterData> PVEQuestInfoTileScript::Chapter() const { return GetLastSelectedQuest() ? m_node->Quest->Chapter() : nullptr; }
bool PVEQuestInfoTileScript::IsTicketed() const { return Chapter() && Chapter()->IsTicketedEventR46(); }
// Needs a chapter, so callers make sure of one first, through IsTicketed or the chapter they have
// looked up. A chapter without progress counts as not joined.
bool PVEQuestInfoTileScript::HasJoined() const
{
    const Ptr<ChapterProgress_R46> progress = PVEUtils_R46::GetChapterProgressById(Chapter()->ID, Difficulty());
    return progress && progress->Joined;
}

void PVEQuestInfoTileScript::PopulatePVEPrep(const Ptr<MapNodeClass>& node)
{
    m_node = node;
    const Ptr<QuestData> quest = GetLastSelectedQuest();
    // Without a quest the method stops before it raises mInfoWindowActive, so the panel does not
    // slide in and OnClickGo does nothing.
    if (!quest) {
        LogWarning("The map shows a node without a quest: " + (node ? node->NodeIndex : "none"));
        return;
    }
    HoldMap(false);
    // These have to be set before CanActiveRulePopup is asked below, because it reads both.
    // Outside ticketed chapters they become null, so that nothing of an earlier tour lingers.
    PVEManager_R46& books = PlayerInfoScript::Books();
    books.currentChapter =
        IsTicketed() ? PVEUtils_R46::GetChapterById(Chapter()->ID, Difficulty()) : nullptr; // no tour was chosen on the way
    books.currentQuest = books.currentChapter ? PVEUtils_R46::GetQuestById(books.currentChapter, quest->ID) : nullptr;

    const std::string number(quest->LevelNo());
    // A quest numbered 4 is headed "4 - " and its name; one without a number shows the name alone.
    Write(title, (number.empty() ? "" : number + " - ") + ZQXLocalization::Get(quest->LevelName()));
    const MatchRule rule = FindMatchRule(*quest);
    Write(subtitle, rule.title.empty() ? ZQXLocalization::Get(IsTicketed() ? "!!QUEST_INFO_USUAL" : "!!QUEST_INFO_STARS") : rule.title);
    Switch(rulesButton, books.CanActiveRulePopup(IsTicketed()));
    const bool isAsked = Chapter() && NewbieTorvoQuestBadgeManager_R33::CheckBattleTorvoMission(*Chapter());
    for (const TorvoBadgeData& badge : mTorvoQuestBadges) badge.Populate(isAsked);
    if (contestBonus) contestBonus->UpdateCSSBonusIcon(quest);
    if (MapCylinderController::HasInstance()) MapCylinderController::Instance()->UpdateQuestLockTile();
    ShowFoes();
    ShowStars();
    UpdateUIRewardSection();
    UpdateButtonsInEnterBattleSection();
    UpdateAmbushButton();
    if (Chapter()) {
        // Chapter "C2" at difficulty 1 and level 4 gives "C2,1,4". An offer's condition has to
        // match this text exactly, without spaces.
        const std::string place = Format("{0},{1},{2}", Chapter()->ID, Difficulty(), number);
        RegisterOffers("EnterPVEChapter", [&](std::string_view condition) { return condition == place; }, "PVE");
    }

    // A panel that is already shown gets new contents without sliding in a second time.
    if (std::exchange(mInfoWindowActive, true)) return;
    PlayTween(ShowTween);
}

void PVEQuestInfoTileScript::CloseEventInfo(bool withProgression)
{
    // A second call while the panel slides out ends here, so HideTween is not started twice.
    if (!std::exchange(mInfoWindowActive, false)) return;
    // With progression the map stays held while the panel slides out. The callback releases it in
    // either case, and captures nothing of the panel.
    HoldMap(withProgression);
    HideTween->PlayWithCallback([] { HoldMap(false); });
}

void PVEQuestInfoTileScript::OnSelectNextNode()
{
    if (!m_node || !MapCylinderController::HasInstance()) return;
    const Ref<MapCylinderNodeScript> next = MapCylinderController::Instance()->GetNextNode(*m_node);
    // This goes the way of a tap on the node, marked as automatic. After the last node there is no
    // next one, and nothing happens.
    if (next) next->OnClickQuestNode(/*isAutoSelecting=*/true, /*shouldRotateCylinder=*/true);
}

// ---- What it shows

void PVEQuestInfoTileScript::ShowFoes()
{
    const Ptr<QuestData> quest = GetLastSelectedQuest();
    const QuestData::Loadouts loadouts = quest->SetLoadouts();
    const Ref<FightCardManager>& cards = FightCardManager::Instance();
    const Ptr<FightCard> card = cards && Chapter() ? cards->GetFightCardOfChapterID(Chapter()->ID) : nullptr;
    const List<Ptr<WrestlerItem>> ofCard = card ? card->Opponents.Get(quest->ID) : List<Ptr<WrestlerItem>>(); // it chooses its foes itself
    // The smaller number wins: a match against 2 foes with 3 loadouts shows 2 and switches the
    // third tile off.
    const int count = std::min(SpecialMatchTypeMethods::GetOpponentCount(quest->MatchType()), loadouts.Count());
    int talent = 0;
    // The loop covers the tiles, not the foes, so that tiles left over from a quest with more foes
    // are hidden.
    for (int i = 0; i < foes.Count(); ++i) {
        const bool isThere = i < count && loadouts[size_t(i)];
        Switch(foes[size_t(i)], isThere);
        if (!isThere) continue;
        // The card's foes come first by position, and a place it does not fill is built from the
        // loadout. With 1 foe on the card and a count of 2, the second comes from the quest.
        const Ptr<WrestlerItem> foe =
            i < ofCard.Count() ? ofCard[size_t(i)] : PVEPrepScreenController::BuildOpponentWrestler(*loadouts[size_t(i)], 1);
        talent += foe->Talent();
        foes[size_t(i)]->TileMode = WrestlerTileMode::PreMatchSelectOpponent;
        foes[size_t(i)]->Populate(foe, i);
    }
    Write(talentText, ZQXLocalization::Fill("!!PREP_TALENT", ZQXLocalization::GetFormattedNumber(talent)));
}

void PVEQuestInfoTileScript::ShowStars()
{
    const int won = StarsWonIn(GetLastSelectedQuest(), Difficulty());
    // With 2 stars won, those at 0 and 1 light up and the one at 2 stays dark.
    for (int i = 0; i < stars.Count(); ++i) Switch(stars[size_t(i)], i < won);
}

// The reward for the first win comes first, and stays with a mark once it is earned.
void PVEQuestInfoTileScript::UpdateUIRewardSection()
{
    const Ptr<QuestData> quest = GetLastSelectedQuest();
    if (!quest) return;
    // The mark may still hang on a tile from the last time, and would go with it when the rewards
    // are emptied.
    if (GuaranteedEranedIcon) GuaranteedEranedIcon->SetParent(&GetObject(), Keep::Local);
    Empty(rewards);
    const int won = StarsWonIn(quest, Difficulty());
    List<Ptr<RewardEntry>> prizes;
    if (const std::string first = quest->FirstWinReward(); !first.empty()) prizes.Add(New<RewardEntry>(first));
    // One star is enough to show that the first win has been earned. The mark stays hidden when
    // the quest has no reward for it, even though the first tile below may then be a currency
    // reward.
    Switch(GuaranteedEranedIcon, !prizes.empty() && won > 0);
    for (const Ptr<RewardEntry>& prize : quest->CurrencyRewards()) prizes.Add(prize);
    for (const Ptr<RewardEntry>& prize : prizes) {
        if (!prize->ItemRewarded || prize->Amount < 1) continue;
        const Ref<RewardTileScript> tile = Instantiate(rewardTilePrefab, rewards)->GetComponentBelow<RewardTileScript>();
        tile->Populate(prize, {.rootScale = 0.75f});
        // Compares the entries themselves, not their items, so a later prize of the same item does
        // not take the mark.
        if (GuaranteedEranedIcon && prize == prizes[0])
            GuaranteedEranedIcon->SetParent(&tile->GetObject(), Keep::Local);                   // it marks that one
        if (prize->itemID == "PlayerRankXP") tile->SetAmountText("+" + Grouped(prize->Amount)); // not how much the player has
    }
}

void PVEQuestInfoTileScript::UpdateGoButton()
{
    if (!m_node) return;
    const bool isOpen = m_node->ProgressionStatus != MapProgression::Locked;
    goButton->SetInteractable(isOpen);
    // Progress can be ahead of the map: the label then already invites to fight, while the button
    // waits for the node to open.
    const bool isOpening = PlayerInfoScript::Progress().IsQuestUnlocked(Difficulty(), m_node->Quest, Chapter()); // its coin still lights up
    Write(goLabel, ZQXLocalization::Get(isOpen || isOpening ? "!!PREP_FIGHT" : "!!LOCKED"));
    // Price and tag are taken back here because UpdateButtonsInEnterBattleSection sets them only
    // for a chapter that is still to be joined.
    Switch(entryPrice, false);
    goButton->GetObject().SetTag("");
}

// In tickets; 0 with a free entry. Each entry may cost more than the one before it.
static int EntryPrice(const Chapter_R46& chapter)
{
    const Ptr<ChapterProgress_R46> progress = PVEUtils_R46::GetChapterProgressById(chapter.ChapterID, Difficulty());
    // The player's own count of free entries goes before the chapter's, which holds only until
    // there is progress. The test for an empty list also keeps the clamp below from getting an
    // upper bound of -1.
    if (chapter.EntryCost.empty() || (progress ? progress->FreeEntry : chapter.FreeEntry) > 0) return 0;
    // With costs 5, 10 and 20, a player without progress pays 5. LevelEntry 0 leads to place 1 and
    // costs 10, and LevelEntry 6 is held at the last place and costs 20.
    const int next = progress ? progress->LevelEntry + 1 : 0;
    return chapter.EntryCost[size_t(std::clamp(next, 0, chapter.EntryCost.Count() - 1))];
}

void PVEQuestInfoTileScript::UpdateButtonsInEnterBattleSection()
{
    // Sets the usual state first; what follows changes it only for an open quest in a ticketed
    // chapter that has not been joined.
    UpdateGoButton();
    const Ptr<Chapter_R46> chapter = IsTicketed() ? PVEUtils_R46::GetChapterById(Chapter()->ID, Difficulty()) : nullptr;
    if (!chapter || HasJoined() || m_node->ProgressionStatus == MapProgression::Locked) return;
    Write(goLabel, ZQXLocalization::Get("!!QUEST_INFO_JOIN"));
    const int price = EntryPrice(*chapter);
    Switch(entryPrice, price > 0);
    if (price > 0) goButton->GetObject().SetTag("Costs"); // nobody asks again
    Write(entryAmount, Grouped(price));
    if (entryIcon) InventoryItem(chapter->TicketID).LoadItemTextureToImage(entryIcon);
}

void PVEQuestInfoTileScript::UpdateAmbushButton()
{
    const Ptr<QuestData> quest = GetLastSelectedQuest();
    if (!quest || !ambushButton) return;
    if (IsTicketed()) {
        const auto progress =
            PVEUtils_R46::GetQuestProgressById(PVEUtils_R46::GetChapterProgressById(Chapter()->ID, Difficulty()), quest->ID);
        // Three stars open the ambush, and in a ticketed chapter they count only while the player
        // has joined it.
        return Switch(ambushButton, HasJoined() && progress && progress->Stars == 3);
    }
    const std::string line(Chapter() ? NameOf(Chapter()->QuestLine()) : "");
    const bool isMastered = PlayerInfoScript::Progress().pveAmbushData.Any([&](const PVEAmbushData_r25& cleared) {
        // Elsewhere the stars come from the player's stored records, which keep the difficulty as
        // text. Line, difficulty and quest all have to match, so three stars at one difficulty do
        // not open the ambush at another.
        return cleared.questLineId == line && cleared.difficulty == std::to_string(Difficulty()) && cleared.questId == quest->ID &&
               cleared.stars == 3;
    });
    Switch(ambushButton, isMastered);
}

// ---- Buttons

// Superstars for subscribers leave the line-up of a player who is none any more.
static bool DropLapsedSuperstars()
{
    bool isAnyGone = false;
    for (Ptr<WrestlerItem>& place : PlayerInfoScript::State().PlayerWrestlers) {
        if (!place || !place->Form || !place->Form->isJQVS() || place->Form->CanBeAccessedByPlayer()) continue;
        // The place is emptied, not removed, so the others keep their positions.
        place = nullptr;
        isAnyGone = true;
    }
    // True also promises that there is a bottom menu, which the caller uses without asking. False
    // can therefore come back although places were emptied.
    return isAnyGone && BottomMenuController::HasInstance();
}

static void GoBackToTours()
{
    if (FindOnStack<TourSelectController>()) UIManager::Instance()->QueuePopToScreen<TourSelectController>(); // it shows its FocusTour
    else UIManager::Instance()->QueuePop();
}

void PVEQuestInfoTileScript::OnClickGo()
{
    // Going on needs a shown quest, no join or opening under way, and a screen stack at rest.
    // During OpenAfterReset m_isJoining is already down, and m_isOpening bars the button instead.
    if (!GetLastSelectedQuest() || !mInfoWindowActive || m_isJoining || m_isOpening || !UIManager::Instance()->IsIdle()) return;
    if (m_node->ProgressionStatus == MapProgression::Locked) return;
    const Ptr<Chapter_R46> chapter = IsTicketed() ? PVEUtils_R46::GetChapterById(Chapter()->ID, Difficulty()) : nullptr;
    if (IsTicketed() && !chapter) return GoBackToTours(); // it has closed meanwhile
    // TellIfOver has informed the player when it returns true, so there is nothing left to do but
    // stop.
    if (chapter && PVECircuitSelectController::TellIfOver(*chapter)) return;
    if (Chapter()->LimitedTimeChapter() && !IsTicketed() && PVECircuitSelectController::TellIfOver(Chapter())) return;
    // Comes before Join, so that no ticket is asked for while the line-up still has to be put
    // right.
    if (DropLapsedSuperstars()) {
        BottomMenuController::Instance()->StartRoutine(BottomMenuController::Instance()->CR_ProcessBackToHome()); // tells what has lapsed
        return;
    }
    // A chapter that is already joined goes straight to the preparation, without another request
    // or price.
    if (chapter && !HasJoined()) Join(*chapter);
    else OpenPreparation();
}

void PVEQuestInfoTileScript::Join(const Chapter_R46& chapter)
{
    // A free entry has price 0 and passes even without a single ticket.
    if (PlayerInfoScript::Resources().GetCurrencyAmount(chapter.TicketID) < EntryPrice(chapter))
        return LKIAPManager::ShowNotEnoughCurrency(chapter.TicketID);
    // Has to be up before the request leaves: it bars a second press and lets the join event
    // recognise this panel.
    m_isJoining = true;
    const Ptr<TFServerOp> request = Multiplayer::JoinChapter(PlayerInfoScript::Books().currentBook, chapter.ChapterID, Difficulty(),
        Bind(this, [](PVEQuestInfoTileScript& self, bool, const Value&) {
            // The result passed in is not looked at. A join that worked has already lowered the
            // flag through the event, so a flag that is still up means refusal.
            if (std::exchange(self.m_isJoining, false)) PVECircuitSelectController::StartLeagueNotActiveSequence(); // it was refused
        }));
    // A lost request says nothing about the chapter, so the button is merely freed for another
    // try.
    request->IfLost(Bind(this, [](PVEQuestInfoTileScript& self, bool) { self.m_isJoining = false; }));
    Multiplayer::ExecuteWithBlocking(request);
}

// Who enters a chapter once more sees it begin anew.
Routine PVEQuestInfoTileScript::OpenAfterReset()
{
    // Held until the routine ends, thus also while the map plays its reset.
    const HoldFlag busy(m_isOpening); // another press would open it twice
    const Ptr<ChapterProgress_R46> progress = PVEUtils_R46::GetChapterProgressById(Chapter()->ID, Difficulty());
    // LevelEntry 0 is a first entry and skips the reset; from 1 on the map plays it, and the
    // preparation opens only afterwards.
    if (progress && progress->LevelEntry > 0 && MapCylinderController::HasInstance())
        co_await MapCylinderController::Instance()->PlayResetChapter();
    OpenPreparation();
}

void PVEQuestInfoTileScript::OpenPreparation() { UIManager::Instance()->QueuePush("frontEnd_event"); }

void PVEQuestInfoTileScript::OnClickRules() { UIManager::Instance()->QueuePush("frontEnd_rules_popup_r46", New<ScreenInfo>()); }

void PVEQuestInfoTileScript::OnClickAmbush()
{
    const Ptr<QuestData> quest = GetLastSelectedQuest();
    if (!quest) return;
    if (TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->isClickOnAmbushButton = true;
    // Quest and difficulty go along in either case; a ticketed quest adds the ids of chapter,
    // quest and book below. The book is currentBook, the same one that Join sends.
    const auto info = New<ScreenInfo>(ScreenInfo{{"Quest", quest}, {"GameDifficulty", Difficulty()}});
    if (IsTicketed()) {
        info->Add("chapter_id", std::string(Chapter()->ID));
        info->Add("quest_id", std::string(quest->ID));
        info->Add("unique_id", PlayerInfoScript::Books().currentBook);
    }
    UIManager::Instance()->QueuePush("frontEnd_ambush_popup", info);
}
