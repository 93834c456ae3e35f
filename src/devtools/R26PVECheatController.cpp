#include "devtools/R26PVECheatController.h"

#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/CampaignRequests.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/QuestData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "net/RequestBuilder.h"
#include "ui/TemplateParts.h"

DESCRIBE(R26SelectItemController) { FIELDS(button, text) }
DESCRIBE(ListItem) { FIELDS(originalButton) }
DESCRIBE(R26PVEFieldCheatController)
{
    FIELDS(button, text)
    OPTIONAL_FIELDS(info)
}
DESCRIBE(R26PVECheatController)
{
    TEMPLATE("Prefabs/Developer/Unlocking");
    FIELDS(dropDownList, bookButton, difficultyButton, leagueButton, questButton, starButton, sendRequestButton)
    BUTTONS(Close)
}

using Panel = R26PVECheatController;
static constexpr const char* kAll = "all";
static const char* const kDifficultyNames[] = {"normal", "hard", "hell", kAll};

// ---- The list

void R26SelectItemController::Populate(const std::string& displayName, Callback<> onClick)
{
    Write(text, displayName);
    button->clicked.Clear();
    button->clicked += std::move(onClick);
}

void ListItem::Show(const List<Choice>& choices, OnCheatButtonClick onCheatButtonClick)
{
    for (const Ref<SceneObject>& item : itemButtons) Switch(item, false);
    Switch(originalButton, false);
    for (int i = 0; i < choices.Count(); ++i) {
        if (i >= itemButtons.Count()) itemButtons.Add(Instantiate(originalButton, originalButton->GetParent()));
        const Ref<SceneObject>& item = itemButtons[size_t(i)];
        const Choice& choice = choices[size_t(i)];
        item->GetComponent<R26SelectItemController>()->Populate(
            choice.displayName, Bind(this, [choice, onCheatButtonClick](ListItem& self) {
                self.GetObject().SetActive(false);
                onCheatButtonClick(choice.value, choice.displayName);
            }));
        Switch(item, true);
    }
    GetObject().SetActive(true);
}

void R26PVEFieldCheatController::SetSelect(const std::string& choice) { Write(text, choice); }
void R26PVEFieldCheatController::SetInfo(const std::string& words) { Write(info, words); }

// ---- What can be chosen

static const LKPVEProgressionData& Progress() { return PlayerInfoScript::Progress(); }

void Panel::OnCreated()
{
    for (const auto& [id, chapters] : ChapterDataManager::Instance().BookDict())
        if (!chapters.empty() && chapters[0] && chapters[0]->QuestLine() == QuestLineEnum::Main) BookList.Add(chapters[0]);
    ChapterDataManager::RemoveFTUEChapters(BookList);
    const std::pair<Ref<R26PVEFieldCheatController>, void (Panel::*)()> fields[] = {{bookButton, &Panel::OfferBooks},
        {difficultyButton, &Panel::OfferDifficulties}, {leagueButton, &Panel::OfferLeagues}, {questButton, &Panel::OfferQuests},
        {starButton, &Panel::OfferStars}};
    for (const auto& [field, offer] : fields) field->button->clicked += Bind(this, offer);
    sendRequestButton->clicked += Bind(this, &Panel::SendRequest);
}

void Panel::ShowPVECheat()
{
    GetObject().SetActive(true);
    Switch(dropDownList, false);
    ChooseBook("", "None");
    leagueID.clear();
    ChooseStars("3", "3");
}

static bool IsAnyUnlocked(const std::string& book, int difficulty)
{
    return ChapterDataManager::Instance().GetChapterListByBookID(book).Any(
        [&](const Ptr<ChapterData>& chapter) { return chapter && Progress().ChapterUnlocked(difficulty, chapter); });
}

void Panel::OfferBooks()
{
    List<ListItem::Choice> choices;
    for (const Ptr<ChapterData>& first : BookList) {
        const std::string id(first->BookID());
        if (!IsAnyUnlocked(id, 0)) continue;
        const List<std::string> parts = Split(id, '_');
        choices.Add({id, parts.Count() > 1 ? ZQXLocalization::Get(ToUpper("!!Book_" + parts[1])) : id});
    }
    dropDownList->Show(choices, Bind(this, &Panel::ChooseBook));
}

void Panel::OfferDifficulties()
{
    if (bookID.empty()) return;
    List<ListItem::Choice> choices{{kAll, kAll}};
    for (int i = 0; i < int(GameDifficult::all); ++i)
        if (IsAnyUnlocked(bookID, i)) choices.Add({kDifficultyNames[i], kDifficultyNames[i]});
    dropDownList->Show(choices, Bind(this, &Panel::ChooseDifficulty));
}

static Ptr<MapNodeTemplateData> MapOf(const std::string& league, int difficulty)
{
    return ChapterManager::Instance() ? ChapterManager::Instance()->GetChapterMapTemplateData(league, difficulty) : nullptr;
}

void Panel::OfferLeagues()
{
    if (bookID.empty() || difficulty == GameDifficult::all) return;
    List<ListItem::Choice> choices{{kAll, kAll}};
    for (const Ptr<ChapterData>& chapter : LeagueList) {
        const std::string id(chapter->ID);
        const Ptr<MapNodeTemplateData> map = MapOf(id, int(difficulty));
        choices.Add({id, map ? map->BGTheme : id});
    }
    dropDownList->Show(choices, Bind(this, &Panel::ChooseLeague));
}

void Panel::OfferQuests()
{
    if (leagueID.empty()) return;
    List<ListItem::Choice> choices{{kAll, kAll}};
    for (const Ptr<MapNodeClass>& node : QuestList) {
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetDataWithDifficulty(node->qid, int(difficulty));
        choices.Add({node->qid, quest ? std::string(quest->LevelNo()) : node->qid});
    }
    dropDownList->Show(choices, Bind(this, &Panel::ChooseQuest));
}

void Panel::OfferStars()
{
    if (difficulty == GameDifficult::all) return;
    dropDownList->Show({{"1", "1"}, {"2", "2"}, {"3", "3"}}, Bind(this, &Panel::ChooseStars));
}

// ---- Each choice takes back those that depend on it

void Panel::ChooseBook(const std::string& value, const std::string& name)
{
    bookID = value;
    bookButton->SetSelect(name);
    ChooseDifficulty(kAll, kAll);
}

void Panel::ChooseDifficulty(const std::string& value, const std::string& name)
{
    ChooseLeague(kAll, kAll);
    difficulty = GameDifficult(std::find(std::begin(kDifficultyNames), std::end(kDifficultyNames), value) - std::begin(kDifficultyNames));
    difficultyButton->SetSelect(name);
    LeagueList = {};
    if (difficulty == GameDifficult::all) return ChooseStars("3", "3");
    for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetChapterListByBookID(bookID))
        if (chapter && Progress().ChapterUnlocked(int(difficulty), chapter)) LeagueList.Add(chapter);
}

void Panel::ChooseLeague(const std::string& value, const std::string&)
{
    ChooseQuest(kAll, kAll);
    leagueButton->SetSelect(value);
    leagueID = value == kAll ? "" : value;
    QuestList = {};
    const Ptr<MapNodeTemplateData> map = leagueID.empty() ? nullptr : MapOf(leagueID, int(difficulty));
    if (!map) return;
    const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(leagueID);
    for (const auto& [id, node] : map->MapNodesAssignDict()) {
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetDataWithDifficulty(node->qid, int(difficulty));
        if (quest && Progress().IsQuestUnlocked(int(difficulty), quest, chapter)) QuestList.Add(node);
    }
}

void Panel::ChooseQuest(const std::string& value, const std::string& name)
{
    questButton->SetSelect(name);
    questID = value == kAll ? "" : value;
}

void Panel::ChooseStars(const std::string& value, const std::string& name)
{
    starButton->SetSelect(name);
    star = std::atoi(value.c_str());
}

void Panel::SendRequest()
{
    const std::string name = difficulty == GameDifficult::all ? "" : kDifficultyNames[int(difficulty)];
    Multiplayer::ExecuteWithBlocking(Multiplayer::CheatUnlockPve(bookID, name, leagueID, questID, star));
}
