#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Button;
class ChapterData;
class MapNodeClass;
class Text;

// One choice of the list.
class R26SelectItemController : public Component {
    COMPONENT(R26SelectItemController, Component)
public:
    void Populate(const std::string& displayName, Callback<> onClick);

    Ref<Button> button;
    Ref<Text> text;
};

// The one list of choices that all fields of the panel share.
class ListItem : public Component {
    COMPONENT(ListItem, Component)
public:
    using OnCheatButtonClick = Callback<const std::string&, const std::string&>; // the value and the name that was shown
    struct Choice {
        std::string value, displayName;
    };
    void Show(const List<Choice>& choices, OnCheatButtonClick onCheatButtonClick);

    Ref<SceneObject> originalButton; // stays switched off

private:
    List<Ref<SceneObject>> itemButtons;
};

// One field: a button, and the current choice on it.
class R26PVEFieldCheatController : public Component {
    COMPONENT(R26PVEFieldCheatController, Component)
public:
    void SetSelect(const std::string& choice);
    void SetInfo(const std::string& words);

    Ref<Button> button;
    Ref<Text> text, info;
};

// Has the server mark the campaign as won, up to a place that a developer chooses.
class R26PVECheatController : public Component {
    COMPONENT(R26PVECheatController, Component)
public:
    enum class GameDifficult { normal, hard, hell, all };

    void ShowPVECheat(); // with nothing chosen
    void SendRequest();
    void Close() { GetObject().SetActive(false); }

    Ref<ListItem> dropDownList;
    Ref<R26PVEFieldCheatController> bookButton, difficultyButton, leagueButton, questButton, starButton;
    Ref<Button> sendRequestButton;

    void OnCreated() override;

private:
    void OfferBooks();
    void OfferDifficulties();
    void OfferLeagues();
    void OfferQuests();
    void OfferStars();
    void ChooseBook(const std::string& value, const std::string& name);
    void ChooseDifficulty(const std::string& value, const std::string& name);
    void ChooseLeague(const std::string& value, const std::string& name);
    void ChooseQuest(const std::string& value, const std::string& name);
    void ChooseStars(const std::string& value, const std::string& name);

    GameDifficult difficulty = GameDifficult::all;
    std::string bookID, leagueID, questID; // empty for all
    int star = 3;
    List<Ptr<ChapterData>> BookList, LeagueList; // the first chapter of each book; those of the chosen book
    List<Ptr<MapNodeClass>> QuestList;
};
