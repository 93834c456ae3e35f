#pragma once
#include "battle/session/BattleMessage.pb.h"
#include "battle/session/BattleMessages.h"

#include <string>
#include <type_traits>

namespace BattleServer {

struct Cell {
    int column = 0, row = 0; // row 0 is the top one
    bool operator==(const Cell&) const = default;
};

// What the game is to show, in the order of the calls:
//     frame.Then(Steps::ClearAbilityMeter, side, move.id);                      // when all before it has been shown
//     frame.With(Steps::SetHP, side, fighter.health, fighter.maximum);          // together with it
class Frame {
public:
    explicit Frame(UserActions type) { data.set_type(int(type)); }

    template <class... Part>
    void Then(Steps step, const Part&... parts)
    {
        Next();
        With(step, parts...);
    }
    template <class... Part>
    void With(Steps step, const Part&... parts)
    {
        std::string text;
        (Append(text, parts), ...);
        Add(step, std::move(text));
    }
    void Next() { m_isOpen = false; } // the following step, if any, waits for all before it

    BattleActionData data;

private:
    // Fields have commas between them.
    static void AppendField(std::string& text, std::string_view field);
    template <class T>
    static void Append(std::string& text, const T& part)
    {
        if constexpr (std::is_same_v<T, Cell>) {
            Append(text, part.column);
            Append(text, part.row);
        } else if constexpr (std::is_enum_v<T>) {
            AppendField(text, std::to_string(int(part)));
        } else if constexpr (std::is_integral_v<T>) {
            AppendField(text, std::to_string(int64_t(part)));
        } else {
            AppendField(text, part);
        }
    }
    void Add(Steps step, std::string text);

    bool m_isOpen = false;
};

} // namespace BattleServer
