// Clips and controllers of the fight. They follow from the moves of content/fight.json, so a new move needs nothing else:
//     Fight/Slam_A         lasts as long as the move and calls its events
//     Fight/Cam/Slam_P1    moves the camera rig; P2 is for moves from the other side
//     Fight/Fighters       the controller of every superstar in the ring
//     Fight/Rig            that of the camera rig
//     Fight/Arena          that of the ring: its light and its crowd
//     Fight/Roster         that of superstars at their entrance and in the front end
//     Abilities/..., Idles/..., Victories/..., RosterPackages/..., TagIntros/...    the packages that tables name
#include "app/assets/ZQXLODManager.h"
#include "engine/assets/Content.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "superstars/figures/FighterFigure.h"

#include <cstdio>

static constexpr int kAbilitySlots = 40; // as many names as the largest battle has

static const Value& File()
{
    static const Value file = [] {
        std::string text;
        return Content::Read("fight", ".json", text) ? Json::Parse(text) : Value(ValueMap());
    }();
    return file;
}

static std::string Slot(std::string_view before, int number, std::string_view after)
{
    char digits[8];
    std::snprintf(digits, sizeof digits, "%02d", number);
    return std::string(before) + digits + std::string(after);
}

// ---- Clips

// Rows of db_AnimationEvent.json.
namespace EventRow {
enum { Head, HeadHalf, Body, BodyHalf, Mat, Dodge, Finished, ShowProp, HideProp, HeadLight, BodyLight, MatHalf, MatLight, Palm, Held };
}

// The damage of a move is dealt by its last one or two hits; the last one brings all that is left.
static int RowOf(const FightMove& move, size_t place)
{
    const std::string& on = move.hits[place].on;
    const size_t last = move.hits.size() - 1;
    const bool isLast = place == last, deals = place + 1 >= last;
    if (on == "air") return EventRow::Dodge;
    if (on == "palm") return EventRow::Palm;
    if (on == "held") return EventRow::Held;
    if (on == "head") return isLast ? EventRow::Head : deals ? EventRow::HeadHalf : EventRow::HeadLight;
    if (on == "mat") return isLast ? EventRow::Mat : deals ? EventRow::MatHalf : EventRow::MatLight;
    return isLast ? EventRow::Body : deals ? EventRow::BodyHalf : EventRow::BodyLight;
}

static Value EventAt(float time, int row) { return ValueMap{{"time", time}, {"operation", "PlayIndexedEvent"}, {"whole", row}}; }

static constexpr float kShake = 0.005f; // metres for a pixel

// Faces are clips of a layer of their own.
static constexpr const char* kFaces[] = {"FacePain", "FaceJoy"}; // in the order in which the tables list them

static Value MakeClip(const std::string& name)
{
    if (std::ranges::find(kFaces, name) != std::end(kFaces)) return ValueMap{{"name", name}, {"length", 1.2}};
    std::string_view moveName = name;
    const bool isDefender = moveName.ends_with("_B"), joins = moveName.ends_with("_C");
    if (moveName.size() > 2 && moveName[moveName.size() - 2] == '_') moveName.remove_suffix(2);
    const FightMove* move = FightMove::Find(moveName);
    if (!move) return {};
    ValueList events;
    if (isDefender)
        for (size_t i = 0; i < move->hits.size(); i++) {
            const FightMove::Hit& hit = move->hits[i];
            events.Add(EventAt(hit.time, RowOf(*move, i)));
            if (hit.shake > 0) events.Add(ValueMap{{"time", hit.time}, {"operation", "ShakeCamera"}, {"number", hit.shake * kShake}});
        }
    else if (!joins && !move->prop.picture.empty())
        events = {EventAt(move->prop.from, EventRow::ShowProp), EventAt(move->prop.to, EventRow::HideProp)};
    return ValueMap{{"name", name}, {"length", move->length}, {"loop", move->loops}, {"events", events}};
}

// The camera looks straight ahead; at this distance it shows a picture of 2.79 m.
static constexpr float kDistance = 7.9f, kHeight = 2.786f;
// Superstars show off on a stage so far aside, where the camera does not mind their sizes.
static constexpr float kPremoveStage = 100;

static Value MakeCameraClip(const std::string& name)
{
    const float side = name.ends_with("_P2") ? -1.0f : 1.0f;
    const FightMove* move = FightMove::Find(std::string_view(name).substr(0, name.size() - 3));
    if (!move) return {};
    const bool isPremove = name.starts_with("Premove");
    ValueList x, y, z;
    // Smooth from key to key. A weak device has one still picture, wide enough for everybody.
    const bool isStill = ZQXLODManager::IsLowEndDevice();
    for (float time : isStill ? std::vector<float>{0} : move->ShotTimes()) {
        const FightMove::Shot shot = isStill ? FightMove::Shot{0, 235, 0.8f} : move->ShotAt(time);
        auto add = [&](ValueList& keys, float value) { keys.Add(ValueList{time, value, 0, 0}); };
        add(x, shot.x * side * FighterFigure::kMetresPerUnit + (isPremove ? kPremoveStage : 0));
        add(y, shot.y * FighterFigure::kMetresPerUnit + 0.05f * kHeight / shot.zoom);
        add(z, -kDistance / shot.zoom);
    }
    auto curve = [](const char* field, const ValueList& keys) { return ValueMap{{"path", "Eye"}, {"field", field}, {"keys", keys}}; };
    return ValueMap{{"name", isPremove ? "Pre_Move_Camera" : name}, {"length", move->length}, {"loop", move->loops},
        {"curves", ValueList{curve("position.x", x), curve("position.y", y), curve("position.z", z)}}};
}

// ---- Controllers

namespace {
// A controller as a file would hold it. States return to "M_Idle" unless they say where they lead.
class ControllerText {
public:
    void Parameter(const char* name, Value value) { m_parameters.Set(name, std::move(value)); }
    void Parameters(std::initializer_list<const char*> names, const Value& value)
    {
        for (const char* name : names) Parameter(name, value);
    }
    // From here on states belong to this layer.
    void Layer(const char* name, float weight) { m_layers.push_back({name, weight}); }
    void Any(const std::string& to, const ValueList& conditions)
    {
        m_layers.back().any.Add(ValueMap{{"to", to}, {"conditions", conditions}});
    }
    void OnTrigger(const std::string& trigger, const std::string& to)
    {
        Parameter(trigger.c_str(), "trigger");
        Any(to, {trigger});
    }
    void State(const std::string& name, Value clip, ValueList behaviours, ValueList next = AtEnd("M_Idle"))
    {
        m_layers.back().states.Add(
            ValueMap{{"name", name}, {"clip", std::move(clip)}, {"behaviours", std::move(behaviours)}, {"next", std::move(next)}});
    }
    // Only chooses the next state.
    void Hub(const std::string& name, ValueList next)
    {
        m_layers.back().states.Add(ValueMap{{"name", name}, {"isHub", true}, {"next", std::move(next)}});
    }
    static ValueList AtEnd(const std::string& state) { return {ValueMap{{"to", state}, {"after", 1}}}; }
    static Value If(const std::string& to, const ValueList& conditions) { return ValueMap{{"to", to}, {"conditions", conditions}}; }

    Value Made() const
    {
        ValueList layers;
        for (const LayerText& layer : m_layers)
            layers.Add(ValueMap{{"name", layer.name}, {"weight", layer.weight}, {"states", layer.states}, {"any", layer.any}});
        return ValueMap{{"parameters", m_parameters}, {"layers", layers}};
    }

private:
    struct LayerText {
        const char* name;
        float weight;
        ValueList states, any;
    };
    ValueMap m_parameters;
    std::vector<LayerText> m_layers{{"Base", 1}};
};
}

// A clip that packages replace.
static Value Placeholder(const std::string& name, float length = 1) { return ValueMap{{"name", name}, {"length", length}}; }
static std::string Clip(const std::string& name) { return "Fight/" + name; }

// What a state tells the fight: only one of the two may report the end of a sequence.
enum class Ends { Nothing, Sequence };
static ValueList Fighter(Ends ends, ValueMap more = {})
{
    ValueMap fields{{"class", "WrestlerAnimSmb"}, {"IsExitSeqence", ends == Ends::Sequence}, {"idle_position_on_exit", "standing_a"}};
    for (const auto& [name, value] : more) fields.Set(name, value);
    return {fields};
}
static ValueList Attacker(Ends ends = Ends::Sequence) { return Fighter(ends, {{"IsActionController", true}}); }
// A move in which a teammate may join.
static ValueList Leader()
{
    ValueList behaviours = Attacker();
    behaviours.Add(ValueMap{{"class", "BossBreakerAnimSmb"}});
    return behaviours;
}

// A trigger that both get: each plays his part, and the first one reports the end.
static void AddShared(ControllerText& out, const std::string& trigger, const std::string& first, const std::string& second)
{
    out.Parameter(trigger.c_str(), "trigger");
    for (int player : {0, 1}) {
        const std::string state = trigger + (player ? "_P2" : "_P1");
        out.State(state, Clip(player ? second : first), Fighter(player ? Ends::Nothing : Ends::Sequence));
        out.Any(state, {trigger, "Player_ID == " + std::to_string(player)});
    }
}

static void AddAbilityTriggers(ControllerText& out)
{
    for (const char* trigger :
        {"Ability_Trigger_STG", "Ability_Trigger_CTG", "Ability_Trigger_GTC", "Ability_Trigger_GTG", "Rope_Trigger", "Rope_TC_Trigger"})
        out.OnTrigger(trigger, "Ability");
    out.OnTrigger("Submission_Trigger", "Submission");
}

static void AddAbilities(ControllerText& out)
{
    using C = ControllerText;
    static constexpr std::pair<const char*, const char*> kRoles[] = {{"_A", "0"}, {"_C", "1"}, {"_B", "2"}};
    AddAbilityTriggers(out);
    ValueList abilities, submissions;
    for (const auto& [ending, role] : kRoles) {
        const bool attacks = std::string_view(ending) == "_A", joins = std::string_view(ending) == "_C";
        for (int slot = 1; slot <= kAbilitySlots; slot++) {
            const ValueList chosen{"Ability_ID == " + std::to_string(slot - 1), "Tag_Switch_Role_ID == " + std::string(role)};
            const std::string ability = Slot("Ability_", slot, ending);
            out.State(ability, Placeholder(ability), attacks ? Leader() : Fighter(Ends::Nothing));
            abilities.Add(C::If(ability, chosen));
            if (joins) continue;

            auto part = [&](const char* name) { return Slot("Submission_" + std::string(name) + "_", slot, ending); };
            const ValueList ends = Fighter(attacks ? Ends::Sequence : Ends::Nothing);
            out.State(part("In"), Placeholder(part("In")), attacks ? Attacker() : Fighter(Ends::Nothing), C::AtEnd(part("Loop")));
            out.State(part("Loop"), Placeholder(part("Loop")), Fighter(Ends::Nothing),
                {C::If(part("Tap"), {"Submission_Tap"}), C::If(part("Break"), {"Submission_Break"})});
            out.State(part("Tap"), Placeholder(part("Tap")), ends, C::AtEnd(part("Reset")));
            out.State(part("Break"), Placeholder(part("Break")), ends);
            out.State(part("Reset"), Placeholder(part("Reset")), Fighter(Ends::Nothing));
            submissions.Add(C::If(part("In"), chosen));
        }
        // More names than slots: everybody still plays something.
        if (attacks) abilities.Add(ValueMap{{"to", "Ability_01_A"}, {"after", 0.2}, {"conditions", ValueList{"Tag_Switch_Role_ID == 0"}}});
    }
    out.Hub("Ability", abilities);
    out.Hub("Submission", submissions);
    out.OnTrigger("Ability_FB_C", "Ability_FB_C");
    out.State("Ability_FB_C", Placeholder("Ability_FB_C"), Fighter(Ends::Nothing));
}

// Against a faction's boss: he is thrown out of the ring by two, or throws out whom he has pinned. Who lies outside stays there.
static void AddBossEnds(ControllerText& out)
{
    using C = ControllerText;
    const ValueList leaves = Fighter(Ends::Nothing, {{"SetTagEvent", true}});
    const struct {
        const char *trigger, *clip;
        ValueList behaviours;
        const char* then;
    } states[] = {{"Boss_Elimination_A1", "Eliminate_A", Attacker(), "M_Idle"},
        {"Boss_Elimination_A2", "Eliminate_C", Fighter(Ends::Nothing), "M_Idle"}, {"Boss_Elimination_B", "Eliminate_B", leaves, "Outside"}};
    for (const auto& one : states) {
        out.State(one.trigger, Clip(one.clip), one.behaviours, C::AtEnd(one.then));
        out.OnTrigger(one.trigger, one.trigger);
    }
    out.Parameter("Pin_Out", "trigger");
    out.State("Pin_Out_P1", Clip("ThrowOut_B"), Fighter(Ends::Nothing), C::AtEnd("Outside"));
    out.State("Pin_Out_P2", Clip("ThrowOut_A"), Fighter(Ends::Sequence));
    for (const char* player : {"0", "1"})
        out.Any(*player == '0' ? "Pin_Out_P1" : "Pin_Out_P2", {"Pin_Out", "Player_ID == " + std::string(player)});
    out.State("Outside", Clip("Away_B"), {}, {});
}

// Whoever stands around does so as it becomes his size and that of the other. The battle gives one of these layers a weight.
static void AddIdles(ControllerText& out)
{
    using C = ControllerText;
    static constexpr const char* kPairs[] = {"small_to_small", "small_to_medium", "small_to_large", "medium_to_small", "medium_to_large",
        "large_to_small", "large_to_medium", "large_to_large"};
    int slot = 2;
    for (const char* pair : kPairs) {
        out.Layer(pair, 0);
        out.State("M_Idle", Value(), {}, {C::If("A", {"In_Idle", "Player_ID == 0"}), C::If("B", {"In_Idle", "Player_ID == 1"})});
        for (const auto& [role, other] : {std::pair{"A", "Player_ID == 1"}, {"B", "Player_ID == 0"}})
            out.State(
                role, Placeholder(Slot("stand_stand_", slot, role), 2), {}, {C::If("M_Idle", {"!In_Idle"}), C::If("M_Idle", {other})});
        slot++;
    }
}

// For a moment after a blow, and until the end for a winner.
static void AddFaces(ControllerText& out)
{
    out.Parameters({"FacialAnim_Trigger", "Victory_Face"}, "trigger");
    out.Parameter("FacialAnim_ID", 0);
    out.Layer("face", 1);
    out.State("M_Idle", Value(), {}, {});
    for (size_t i = 0; i < std::size(kFaces); i++) {
        out.State(kFaces[i], Clip(kFaces[i]), {});
        out.Any(kFaces[i], {"FacialAnim_Trigger", "FacialAnim_ID == " + std::to_string(i)});
    }
    for (const char* player : {"1", "2"}) {
        const std::string side = "Player_ID == " + std::to_string(player[0] - '1');
        for (const auto& [clip, role] : {std::pair{"Tag_A_", "0"}, {"Tag_B_", "1"}, {"", ""}}) {
            const std::string state = "Victory_" + std::string(clip) + player;
            out.State(state, Placeholder("Gen_Victory_" + std::string(clip) + "Face_Dummy_0" + player), {}, {});
            ValueList conditions{side};
            if (*role) conditions = {side, "Victory_Type == 2", "Victory_Role_ID == " + std::string(role)};
            for (const char* trigger : {"Victory_Face", "NoPlayIdle"}) { // the second is for women
                ValueList all = conditions;
                all.Insert(0, trigger);
                out.Any(state, all);
            }
        }
    }
}

// A name stands for one clip, or for several that take turns: the first, and one for each variation from the second on.
static ValueList MovesOf(const Value& named) { return named.IsList() ? named.List() : ValueList{named}; }
static std::string OfVariation(const std::string& name, size_t place) { return place == 0 ? name : name + "_" + std::to_string(place + 1); }
static ValueList When(const std::string& trigger, size_t place, ValueList more = {})
{
    more.Insert(0, trigger);
    if (place > 0) more.Add("Var_ID == " + std::to_string(place + 1));
    return more;
}

static Value MakeFighters()
{
    using C = ControllerText;
    ControllerText out;
    out.Parameters(
        {"Player_ID", "Ability_ID", "Tag_Switch_Role_ID", "Idle_Type_Position", "Turn_ID", "Victory_Role_ID", "Victory_Type"}, 0);
    out.Parameters(
        {"Idle", "ExtraTurn", "Anim_Interrupt", "In_Idle", "TagEvent", "ClothSmbFlag", "Pin_Alert", "IsZombie", "IsFemale", "IsBossDefeat"},
        false);
    out.Parameters({"Size_ID", "Tier_ID", "Var_ID", "Sub_Start_Type", "PremoveClass"}, 0);
    out.Parameters({"Idle_Type", "Player_Index", "Turn_Index", "Size_Index", "Tier_Index", "Ability_Index", "Combo_Var", "Charge_Type",
                       "Wrestler_Scale", "Faction_Boss_Index"},
        0.0);

    // From here on the first state is where everybody begins.
    const ValueList idle = Fighter(Ends::Nothing, {{"ResetRotations", true}, {"In_Idle", true}});
    out.State("M_Idle", Clip("Idle"), idle,
        {C::If("Charge", {"Charge_Trigger"}), C::If("Submission_End_P1", {"Submission_Tap"}),
            C::If("Submission_End_P1", {"Submission_Break"}), C::If("Fidget", {"Idle_Fidget"})});
    out.State("Fidget", Clip("Fidget"), Fighter(Ends::Nothing));
    out.Parameters(
        {"Idle_Fidget", "Charge_Trigger", "Submission_Tap", "Submission_Break", "Pin_Count_Action_Trigger", "NoPlayIdle"}, "trigger");
    out.State("Charge", Clip("Taunt"), Fighter(Ends::Nothing));
    out.State("Submission_End_P1", Clip("GetUp"), Fighter(Ends::Sequence)); // of a hold that a gem attack has ended before

    for (const auto& [name, move] : File()["names"].Map()) {
        if (name.starts_with("Gen_")) continue;
        const bool holds = name == "Pin";
        const ValueList moves = MovesOf(move);
        for (const char* role : {"_A", "_B"}) {
            const ValueList behaviours = role[1] == 'A' ? Attacker() : Fighter(Ends::Nothing);
            out.Parameter((name + role).c_str(), "trigger");
            for (size_t place = moves.size(); place-- > 0;) { // the first one fits always
                const std::string state = OfVariation(name, place) + role;
                out.State(state, Clip(moves[place].To<std::string>() + role), behaviours,
                    C::AtEnd(holds ? "PinHold" + std::string(role) : "M_Idle"));
                out.Any(state, When(name + role, place));
            }
        }
    }
    for (const std::string role : {"_A", "_B"}) {
        out.State("PinHold" + role, Clip("PinHold" + role), {}, {C::If("PinCount" + role, {"Pin_Count_Action_Trigger"})});
        out.State("PinCount" + role, Clip("PinCount" + role), {}, C::AtEnd("PinHold" + role));
        out.State("Ability_Dodge" + role, Clip("Dodge" + role), role == "_A" ? Attacker() : Fighter(Ends::Nothing));
        out.OnTrigger("Ability_Dodge" + role, "Ability_Dodge" + role);
    }
    AddAbilities(out);

    AddShared(out, "Ground_Reset", "GetUp", "GetUp");
    AddShared(out, "Corner_Reset", "CornerOut", "CornerOut");
    AddShared(out, "Pin_Save", "GetUp", "GetUp");
    AddBossEnds(out);
    out.State("Tag_In", Clip("TagIn"), Fighter(Ends::Nothing));
    for (const auto& [trigger, leaving] :
        {std::pair{"Tag_Switch", "0"}, {"Force_Tag", "1"}}) { // of the side whose turn it is, or the other
        out.Parameter(trigger, "trigger");
        for (const char* player : {"0", "1"}) {
            const std::string state = std::string(trigger) + "_P" + player, leaves = std::string(trigger) + "_Leave" + player;
            const Ends ends = *player == '0' ? Ends::Sequence : Ends::Nothing;
            out.State(leaves, Clip("TagOut"), Fighter(ends));
            out.State(state, Clip("TagWait"), Fighter(ends));
            out.Any(leaves, {trigger, "Player_ID == " + std::string(player), "Turn_ID == " + std::string(leaving)});
            out.Any(state, {trigger, "Player_ID == " + std::string(player)});
        }
    }

    // The end of the match
    const ValueList winner = Fighter(Ends::Nothing, {{"IsActionController", true}, {"idle_position_on_exit", "None"}});
    out.Parameters({"Victory_A", "Victory_B", "Victory_Boss"}, "trigger");
    for (const char* player : {"1", "2"}) {
        const std::string side = "Player_ID == " + std::to_string(player[0] - '1');
        for (const auto& [clip, role] : {std::pair{"Tag_A_", "0"}, {"Tag_B_", "1"}, {"", ""}}) {
            const std::string state = "Victory_" + std::string(clip) + player;
            ValueList conditions{side};
            if (*role) conditions = {side, "Victory_Type == 2", "Victory_Role_ID == " + std::string(role)};
            out.State(state, Placeholder("Gen_Victory_" + std::string(clip) + "Dummy_0" + player, 3), winner, C::AtEnd("Joy"));
            for (const char* trigger : {"Victory_A", "Victory_Boss"}) {
                ValueList all = conditions;
                all.Insert(0, trigger);
                out.Any(state, all);
            }
        }
    }
    out.State("Joy", Clip("Joy_A"), {}, {});
    for (const auto& [name, variation] : {std::pair{"", "Var_ID < 2"}, {"Pound", "Var_ID == 2"}, {"Hands", "Var_ID > 2"}}) {
        const std::string way = name;
        out.State("Defeat" + way, Clip("Lose" + way + "_B"), Fighter(Ends::Nothing, {{"idle_position_on_exit", "None"}}),
            C::AtEnd("Sorrow" + way));
        out.State("Sorrow" + way, Clip("Sorrow" + way + "_B"), {}, {});
        // Who lies outside, or under the boss, stays there.
        out.Any("Defeat" + way, {"Victory_B", "!TagEvent", "!IsBossDefeat", variation});
    }

    out.State("Empty_Reset", Clip("Away"), Fighter(Ends::Nothing, {{"idle_position_on_exit", "None"}}), {});
    out.OnTrigger("Premove", "Premove");
    out.State("Premove", Clip("Boast_A"), Fighter(Ends::Sequence, {{"idle_position_on_exit", "None"}}));
    out.Any("M_Idle", {"Idle"}); // forced, until the next move
    AddIdles(out);
    AddFaces(out);
    return out.Made();
}

// ---- The camera rig

static Value Shot(bool isWide = true)
{
    return ValueMap{{"class", "CameraAnimSmb"}, {"idle_position_on_exit", "standing"}, {"UseWideClipPlane", isWide}, {"UseP2Cam", true}};
}
static std::string CameraClip(const std::string& move, int player) { return "Fight/Cam/" + move + (player ? "_P2" : "_P1"); }

static Value MakeRig()
{
    using C = ControllerText;
    ControllerText out;
    out.Parameters({"Player_Turn_ID", "Ability_ID", "Player_ID", "Idle_Type_Cam_Position", "Victory_Type", "FactionBossPlayer", "Var_ID",
                       "Tier_ID", "Sub_Start_Type"},
        0);
    out.Parameters({"Attacker_Var", "Idle_Type_Cam", "Ability_Index", "Charge_Type", "Tier_Index", "Combo_Var"}, 0.0);
    out.Parameters({"Lock_Layer", "P2_Cam", "P1_PinState", "P2_PinState", "ExtraTurn", "Pin_Alert", "IsBossDefeat", "IsZombiePin"}, false);
    static constexpr const char* kSides[] = {"Attacker_Var < 0.5", "Attacker_Var >= 0.5"};

    // While nobody acts it looks around now and then, and comes nearer before an extra turn or a pin.
    out.Parameters({"Idle_Fidget_Cam"}, 0.0);
    out.Parameters({"Idle_Fidget_Exit", "Submission_Tap", "Submission_Break"}, "trigger");
    out.State("M_Idle", CameraClip("Idle", 0), {Shot()},
        {C::If("Near", {"ExtraTurn"}), C::If("Near", {"Pin_Alert"}), C::If("Look_Left", {"Idle_Fidget_Cam == 1"}),
            C::If("Look_Right", {"Idle_Fidget_Cam == 2"}), C::If("M_Idle", {"Submission_Tap"}), // of a hold that has ended before
            C::If("M_Idle", {"Submission_Break"})});
    out.State("Near", CameraClip("Near", 0), {Shot()}, {C::If("Far", {"!ExtraTurn", "!Pin_Alert"})});
    out.State("Far", CameraClip("Far", 0), {Shot()});
    for (int player : {0, 1})
        out.State(player ? "Look_Right" : "Look_Left", CameraClip("Look", player), {Shot()},
            {C::If("M_Idle", {"Idle_Fidget_Exit"}), C::If("M_Idle", {"Idle_Fidget_Cam == 0"})});
    auto addMove = [&](const std::string& trigger, const Value& named, const std::string& then = "M_Idle") {
        out.Parameter(trigger.c_str(), "trigger");
        const ValueList moves = MovesOf(named);
        for (size_t place = moves.size(); place-- > 0;)
            for (int player : {0, 1}) {
                const std::string state = OfVariation(trigger, place) + (player ? "_P2" : "_P1");
                out.State(state, CameraClip(moves[place].To<std::string>(), player), {Shot()},
                    C::AtEnd(then == "M_Idle" ? then : then + (player ? "_P2" : "_P1")));
                out.Any(state, When(trigger, place, {kSides[player]}));
            }
    };
    for (const auto& [name, move] : File()["names"].Map())
        if (!name.starts_with("Gen_")) addMove(name + "_Cam", move, name == "Pin" ? "PinHold" : "M_Idle");
    for (int player : {0, 1}) out.State(player ? "PinHold_P2" : "PinHold_P1", CameraClip("PinHold", player), {Shot()}, {});
    addMove("Ability_Dodge_Cam", "Dodge");
    addMove("Premove_Cam", "Premove");
    addMove("Pin_Out_Cam", "ThrowOut");
    addMove("Boss_Elimination", "Eliminate");
    out.OnTrigger("LootBonus_Cam", "LootBonus");
    out.State("LootBonus", CameraClip("Bonus", 0), {Shot()}, {});
    out.Parameter("Charge_Trigger", "trigger");
    for (int player : {0, 1}) {
        const std::string state = player ? "Charge_P2" : "Charge_P1";
        out.State(state, CameraClip("Taunt", player), {Shot()});
        out.Any(state, {"Charge_Trigger", player ? "Charge_Type >= 0.5" : "Charge_Type < 0.5"});
    }

    AddAbilityTriggers(out);
    ValueList abilities, submissions;
    for (int player : {0, 1}) {
        const char* ending = player ? "_Cam_P2" : "_Cam_P1";
        for (int slot = 1; slot <= kAbilitySlots; slot++) {
            const ValueList chosen{"Ability_ID == " + std::to_string(slot - 1), kSides[player]};
            const std::string ability = Slot("Ability_", slot, ending), in = Slot("Submission_In_", slot, ending);
            auto part = [&](const char* name) { return Slot("Submission_" + std::string(name) + "_", slot, ending); };
            out.State(ability, Placeholder(ability), {Shot()});
            out.State(in, Placeholder(in), {Shot()}, C::AtEnd(part("Loop")));
            out.State(part("Loop"), Placeholder(part("Loop")), {Shot()},
                {C::If(part("Tap"), {"Submission_Tap"}), C::If(part("Break"), {"Submission_Break"})});
            for (const char* name : {"Tap", "Break"}) out.State(part(name), Placeholder(part(name)), {Shot()});
            abilities.Add(C::If(ability, chosen));
            submissions.Add(C::If(in, chosen));
        }
    }
    out.Hub("Ability", abilities);
    out.Hub("Submission", submissions);

    for (const char* trigger : {"Ground_Reset", "Corner_Reset", "Idle_Cam", "Pin_Save"}) out.OnTrigger(trigger, "M_Idle");
    for (const char* trigger : {"Force_Tag", "Tag_Switch"}) addMove(trigger, "TagOut");
    out.Parameters({"Victory_Cam", "Victory_Boss"}, "trigger");
    const Value ofWinner = Shot();
    ofWinner.Set("Use_Size_Scale", true); // the arms of large ones would leave the picture
    for (int player : {0, 1}) {
        const std::string state = player ? "Victory_P2" : "Victory_P1";
        out.State(state, Placeholder("Gen_Victory_Cam_Dummy_0" + std::to_string(player + 1), 3), {ofWinner}, {});
        for (const char* trigger : {"Victory_Cam", "Victory_Boss"}) out.Any(state, {trigger, kSides[player]}); // with the cut, not after it
    }
    out.Layer("P2", 0);
    out.State("M_Idle", Value(), {}, {});
    return out.Made();
}

// ---- The ring

static Value MakeArena()
{
    ControllerText out;
    out.Parameters({"Idle_Type_Position", "Ability_ID"}, 0);
    out.Parameters({"Idle_Type", "Ability_Index"}, 0.0);
    out.Parameters({"IsOpponent", "IsTagMatch"}, false);
    out.State("M_Idle", Value(), {}, {});
    // Each sets fields of what lies below the ring for as long as it lasts.
    using Fields = std::initializer_list<std::pair<const char*, ValueList>>;
    auto add = [&](const char* trigger, float length, const Fields& fields, ValueList next) {
        ValueList curves;
        for (const auto& [field, keys] : fields) {
            const std::string_view text = field;
            const size_t slash = text.rfind('/');
            curves.Add(ValueMap{{"path", text.substr(0, slash)}, {"field", text.substr(slash + 1)}, {"keys", keys}});
        }
        out.State(trigger, ValueMap{{"name", trigger}, {"length", length}, {"curves", curves}}, {}, std::move(next));
        out.OnTrigger(trigger, trigger);
    };
    auto key = [](float time, float value) { return Value(ValueList{time, value}); };
    add("Victory", 3, {{"Hall/FightHallPicture.cheering", {key(0, 1)}}, {"Confetti/active", {key(0, 1)}}}, {});
    add("Boss_Elimination", 4, {{"Hall/FightHallPicture.cheering", {key(0, 0), key(2.2f, 0), key(2.21f, 1), key(4, 1)}}},
        ControllerText::AtEnd("M_Idle"));
    add("Pin_Boss", 6, {{"Hall/FightHallPicture.light", {key(0, 1), key(0.6f, 0.5f), key(5, 0.5f), key(6, 1)}}},
        ControllerText::AtEnd("M_Idle"));
    return out.Made();
}

// ---- Entrances and the front end

static Value Entrance(bool reports) { return reports ? Value(ValueList{ValueMap{{"class", "IntroAnimSmb"}}}) : Value(ValueList()); }

static Value MakeRoster()
{
    using C = ControllerText;
    ControllerText out;
    out.Parameters({"Player_ID", "TagTeam", "Tag_Intro_Var", "Faction_Boss_Index"}, 0);
    out.Parameters({"Wrestler_Scale"}, 1.0);
    out.Parameters({"ClothSmbFlag"}, false);
    out.State("Roster_Idle", Clip("Stand"), {}, {});
    auto add = [&](const std::string& trigger, Value clip, bool reports, const std::string& then) {
        out.State(trigger, std::move(clip), Entrance(reports).List(), C::AtEnd(then));
        out.OnTrigger(trigger, trigger);
    };
    out.State("Cheer", Clip("Cheer"), {}, {});
    add("Intro", Placeholder("Intro_Gen_01_P1", 3), true, "Cheer");
    add("Faction_Boss_Intro", Clip("Enter"), true, "Cheer");
    for (const char* team : {"1", "2"})
        for (const char* member : {"A", "B"}) {
            const std::string trigger = "Tag_Intro_" + std::string(member), state = trigger + team;
            out.Parameter(trigger.c_str(), "trigger");
            out.State(state, Placeholder("Intro_Tag_Dummy0" + std::string(team) + "_" + member, 3), Entrance(*member == 'A').List(),
                C::AtEnd("Cheer"));
            out.Any(state, {trigger, "TagTeam == " + std::to_string(*team - '1')});
        }
    add("Fuse", Placeholder("Fuse_01", 1.8f), false, "Roster_Idle");
    add("Evo", Placeholder("Evolve_01", 1.8f), false, "Roster_Idle");
    add("Enhance", Placeholder("Enhance_01", 1.8f), false, "Roster_Idle");
    add("Roster_Taunt", Clip("Boast"), false, "Roster_Idle");
    out.Layer("Face", 1);
    out.State("Face_Idle", Value(), {}, {});
    for (const char* trigger : {"Fuse", "Enhance", "Evo"}) {
        const std::string name = trigger == std::string_view("Evo") ? "Evolve" : trigger;
        out.State(trigger, Placeholder(name + "_01_Face", 1.8f), {}, C::AtEnd("Face_Idle"));
        out.Any(trigger, {trigger});
    }
    return out.Made();
}

// ---- Packages of moves

static Value MakePackage(const std::string& name)
{
    const std::string move = FightMove::NameFor(name);
    ValueMap package{{"class", "AbilityAnimationPackage"}};
    auto set = [&](const char* field, const std::string& clip) { package.Set(field, clip); };
    if (FightMove::Find(move)) {
        set("Ability_A", Clip(move + "_A"));
        set("Ability_B", Clip(move + "_B"));
        if (FightMove::Find(move)->Has(FightMove::Partner)) set("Ability_C", Clip(move + "_C"));
        set("Camera_P1", CameraClip(move, 0));
        set("Camera_P2", CameraClip(move, 1));
    } else {
        for (const std::string part : {"In", "Loop", "Tap", "Break"}) {
            set(("Sub_" + part + "_A").c_str(), Clip(move + part + "_A"));
            set(("Sub_" + part + "_B").c_str(), Clip(move + part + "_B"));
            set(("CamSub_" + part + "_P1").c_str(), CameraClip(move + part, 0));
            set(("CamSub_" + part + "_P2").c_str(), CameraClip(move + part, 1));
        }
        set("Sub_Reset_A", Clip("GetUp_A"));
        set("Sub_Reset_B", Clip("GetUp_B"));
    }
    return ValueMap{{"name", name}, {"components", ValueList{package}}};
}

// "IntroSmall" is the move "EnterSmall"; a tag team comes in side by side.
static Value MakeRosterPackage(const std::string& name)
{
    const std::string own = "Enter" + name.substr(name.starts_with("Intro") ? 5 : name.size());
    const std::string move = FightMove::Find(own) ? own : "Enter";
    return ValueMap{{"name", name},
        {"components", ValueList{ValueMap{{"class", "RosterAnimationPackage"}, {"Intro_Gen_01_P1", Clip(move + "_A")},
                           {"Fuse_01", Clip("Triumph_A")}, {"Evolve_01", Clip("Triumph_A")}, {"Enhance_01", Clip("Triumph_A")},
                           {"Fuse_01_Face", Clip("FaceJoy")}, {"Evolve_01_Face", Clip("FaceJoy")}, {"Enhance_01_Face", Clip("FaceJoy")},
                           {"Intro_Tag_Dummy01_A", Clip("EnterTag_A")}, {"Intro_Tag_Dummy01_B", Clip("EnterTag_B")},
                           {"Intro_Tag_Dummy02_A", Clip("EnterTag_A")}, {"Intro_Tag_Dummy02_B", Clip("EnterTag_B")}}}}};
}

// "TagIntro_Gen_Acrobats" is the move "EnterTagAcrobats", "Breakfast" that of a pair.
static Value MakeTagIntro(const std::string& name)
{
    const std::string own = "EnterTag" + name.substr(name.rfind('_') + 1);
    const std::string move = FightMove::Find(own) ? own : "EnterTag";
    return ValueMap{{"name", name}, {"components", ValueList{ValueMap{{"class", "TagIntroAnimationPackage"},
                                                       {"TagIntro_A", Clip(move + "_A")}, {"TagIntro_B", Clip(move + "_B")}}}}};
}

// `name`: the own size and that of the other, such as "Small_Large".
static Value MakeIdles(const std::string& name)
{
    const Value& idles = File()["idles"];
    const Value* found = idles.Find(name);
    if (!found) found = idles.Find(name.substr(0, name.find('_')));
    if (!found) return {};
    const std::string move = found->To<std::string>();
    return ValueMap{{"name", name}, {"components", ValueList{ValueMap{{"class", "IdleAnimationPackage"}, {"Stand_A", Clip(move + "_A")},
                                                       {"Stand_B", Clip(move + "_B")}}}}};
}

// "Flip" is the move "WinFlip", in which a team's second superstar may have a part of his own.
static Value MakeVictory(const std::string& name)
{
    const std::string move = FightMove::Find("Win" + name) ? "Win" + name : "Win";
    const ValueMap package{{"class", "VictoryAnimationPackage"}, {"Victory", Clip(move + "_A")}, {"TagVictory_A", Clip(move + "_A")},
        {"TagVictory_B", Clip(move + "_C")}, {"Victory_Face", Clip("FaceJoy")}, {"Victory_Face_A", Clip("FaceJoy")},
        {"Victory_Face_B", Clip("FaceJoy")}, {"Camera_Normal", CameraClip("Win", 0)}, {"Camera_Tag", CameraClip("Win", 0)}};
    return ValueMap{{"name", name}, {"components", ValueList{package}}};
}

// ---- As files

static Value MakeFight(std::string_view path)
{
    auto after = [&](std::string_view folder) {
        return path.starts_with(folder) ? std::string(path.substr(folder.size())) : std::string();
    };
    if (const std::string name = after("Abilities/"); !name.empty()) return MakePackage(name);
    if (const std::string name = after("Idles/"); !name.empty()) return MakeIdles(name);
    if (const std::string name = after("Victories/"); !name.empty()) return MakeVictory(name);
    if (const std::string name = after("RosterPackages/"); !name.empty()) return MakeRosterPackage(name);
    if (const std::string name = after("TagIntros/"); !name.empty()) return MakeTagIntro(name);
    if (const std::string name = after("Fight/Cam/"); !name.empty()) return MakeCameraClip(name);
    const std::string name = after("Fight/");
    if (name == "Fighters") return MakeFighters();
    if (name == "Rig") return MakeRig();
    if (name == "Arena") return MakeArena();
    if (name == "Roster") return MakeRoster();
    if (name == "Ring") return Json::Parse(R"({"layers": [{"states": [{"name": "M_Idle"}]}]})");
    return name.empty() ? Value() : MakeClip(name);
}
static const bool s_known = Content::AddValues(MakeFight);
