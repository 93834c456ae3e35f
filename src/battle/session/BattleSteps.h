#pragma once
#include "battle/session/BattleMessages.h"
#include "engine/core/Completion.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <functional>

// A step: the smallest thing that the battle server has the game show. Each is shown by one operation of the board, the HUD,
// the 3D fight or the battle's state, which binds itself beside its class:
//
//     void PZGameUI_R50::OnFillBoard(const std::string& data, Completion<> done);
//     static const StepPresenters s_steps({{Steps::FillBoard, &PZGameUI_R50::OnFillBoard}});
//
// An operation takes what it needs of the data and, last, the callback for the end of its picture:
//
//     void Shake(Completion<> done);                                       // nothing of the data
//     void SetShield(const List<std::string>& parts);                      // what stands between the commas
//     void ShowExtraTurnBanner(int side, int kind, Completion<> done);     // numbers and bools, one for each part
//
// Numbers that are none read as 0; without enough parts the step is not shown. An operation without a callback, and one that
// fails, counts as shown at once, and so does a step without a presenter or without its instance: no battle waits for ever.
// To bind a step that needs more, give a function that takes the instance first: `[](PinMeterUI_R50& meter, int side) { ... }`.

// When the battle goes on behind a step.
enum class StepEnd : uint8_t {
    Shown,       // when the presenter calls back
    AtOnce,      // whatever the presenter does
    AfterSecond, // 1 s later at most
};
// When a step is not shown at all.
enum class StepGate : uint8_t {
    None,
    Skip, // while the battle catches up and leaves out what only decorates
    Over, // after the end of the match
};
struct StepRow {
    Steps step;
    StepEnd end = StepEnd::Shown;
    StepGate gate = StepGate::None;
    float delay = 0; // s between the end of the picture and the next action
};
const StepRow* FindStep(int step); // none for a number that is no step
const List<StepRow>& AllSteps();

// What a presenter gets.
struct StepCall {
    const std::string& data;
    Completion<> done;
    List<std::string> Parts() const;
};

class StepPresenter {
public:
    enum class Result : uint8_t { CallsBack, Shown, NotShown };

    template <class C, class... A>
    StepPresenter(Steps step, void (C::*present)(A...))
        : step(step), m_show([present](const StepCall& call) {
              return ShowBy<C, std::remove_cvref_t<A>...>(
                  call, [present](C& self, auto&&... arguments) { (self.*present)(std::forward<decltype(arguments)>(arguments)...); });
          })
    {
    }
    template <class F>
        requires(!std::is_member_function_pointer_v<F>)
    StepPresenter(Steps step, F present) : StepPresenter(step, present, +present)
    {
    }

    Result Show(const StepCall& call) const { return m_show(call); }
    Steps step;

private:
    template <class F, class C, class... A>
    StepPresenter(Steps step, F, void (*present)(C&, A...))
        : step(step), m_show([present](const StepCall& call) { return ShowBy<C, std::remove_cvref_t<A>...>(call, present); })
    {
    }

    struct Reader {
        const StepCall& call;
        List<std::string> parts;
        size_t next = 0;
    };
    static const std::string& NextPart(Reader& reader);
    static int ReadInt(Reader& reader);
    static float ReadFloat(Reader& reader);
    static bool ReadBool(Reader& reader);
    template <class A>
    static A Read(Reader& reader)
    {
        if constexpr (std::is_same_v<A, Completion<>>) return reader.call.done;
        else if constexpr (std::is_same_v<A, std::string>) return reader.call.data;
        else if constexpr (std::is_same_v<A, List<std::string>>) return reader.call.Parts();
        else if constexpr (std::is_same_v<A, bool>) return ReadBool(reader);
        else if constexpr (std::is_same_v<A, float>) return ReadFloat(reader);
        else return A(ReadInt(reader));
    }
    template <class A>
    static constexpr bool kIsPart = std::is_arithmetic_v<A> || std::is_enum_v<A>;

    template <class C, class... A, class F>
    static Result ShowBy(const StepCall& call, const F& present)
    {
        const auto instance = C::Instance();
        if (!instance) return Result::NotShown;
        constexpr size_t needed = (size_t(kIsPart<A>) + ... + 0);
        Reader reader{call, needed > 0 ? call.Parts() : List<std::string>()};
        if (reader.parts.size() < needed) return Result::NotShown;
        const std::tuple<C&, A...> arguments{*instance, Read<A>(reader)...}; // braces: read from left to right
        std::apply(present, arguments);
        return (std::is_same_v<A, Completion<>> || ...) ? Result::CallsBack : Result::Shown;
    }

    std::function<Result(const StepCall&)> m_show;
};

// Binds presenters for as long as the program runs.
class StepPresenters {
public:
    StepPresenters(std::initializer_list<StepPresenter> presenters);
    static const StepPresenter* Find(Steps step);
    static const List<Steps>& BoundTwice(); // a test finds none
};

// One step on its way through the battle. The message bus carries it, under the number of the step.
struct PlayedStep {
    PlayedStep() = default;
    PlayedStep(int step, std::string data) : step(step), data(std::move(data)) {}

    const std::string& GetID(); // tells it from all others; made when it is first asked for
    const std::string& RegenerateID();
    void SetStep(ServerActions action) { SetNumber(int(action)); }
    void SetStep(UserActions action) { SetNumber(int(action)); }
    void SetStep(Steps value) { SetNumber(int(value)); }
    std::string GetStepName() const; // for reports: "UserActions.SwapGems"; empty for what is no message of a battle

    int step = 0; // of Steps, or a number that this game does not know yet
    std::string data;
    bool IsDone = false; // it has been shown

private:
    void SetNumber(int number);
    std::string id;
};
