#pragma once
#include <optional>
#include <string_view>

#include "engine/ui/Painter.h"
#include "game/Look/Theme.h"

/// The parts of the interface as the player knows them: panels with cat ears, buttons like sweets. Measures are in
/// units; every call paints at once. HouseLook paints the widgets with them; other code may use them, too.
namespace parts {

void Panel(Painter& painter, Area area);
/// The pill with ears on a panel's upper edge.
void Title(Painter& painter, Area area, std::string_view text);
float TitleWidth(std::string_view text);

struct ButtonLook {
    ButtonKind kind = ButtonKind::Go;
    std::string_view text, picture;
    float pressed = 0;   // 0 up to 1 down; a little less than 0 while it springs back
    float textSize = 0;  // 0: by the button's height
};
/// The area is the button without its lip.
void Button(Painter& painter, Area area, const ButtonLook& look);
float ButtonWidth(float height, std::string_view text, bool hasPicture);

/// `badge` is a word in a red dot at its upper right; "!" for news.
void RoundButton(Painter& painter, Vec2 center, float radius, ButtonKind kind, std::string_view picture,
                 float pressed = 0, std::string_view badge = {});

inline constexpr float COUNTER_HEIGHT = 44;
/// With a plus when there is more to be had.
void Counter(Painter& painter, Area area, std::string_view picture, std::string_view number, bool hasPlus,
             float pulse = 1, std::optional<Color> numberColor = {});
float CounterWidth(std::string_view number, bool hasPlus);

enum class CardState { Normal, Worn, Ready, Done, Locked };
void Card(Painter& painter, Area area, CardState state);
/// A small mark over a card's upper right corner.
void TickBadge(Painter& painter, Vec2 center);
void LockBadge(Painter& painter, Vec2 center, Color ground);
/// "NEW" over the upper left corner of an area.
void Tag(Painter& painter, Area card, std::string_view text);

struct TabLook {
    std::string_view picture, text;  // the text beside the picture
    bool isOpen = false;
    bool hasNews = false;  // a red dot
};
void Tab(Painter& painter, Area area, const TabLook& look);
void Bar(Painter& painter, Area area, float value, Color color);
/// `value` runs from 0 (off) to 1 (on).
void Switch(Painter& painter, Area area, float value);

struct WrittenText {
    std::string_view text, hint, beforeCaret;
    bool isFocused = false, isSelected = false;
};
constexpr float WRITTEN_SIZE = 24;
/// Where its letters begin; a text that is too long shows its end.
float StartOfText(Area area, std::string_view text);
void TextField(Painter& painter, Area area, const WrittenText& written, bool isCaretSeen);

/// A pill over the world with one line of text.
void Pill(Painter& painter, Area area, std::string_view text, float textSize);
float PillWidth(float height, std::string_view text, float textSize);
/// A discount's star.
void Star(Painter& painter, Vec2 center, float radius, std::string_view text);
/// A wish over a pet: a circle whose tail points to `angle` (degrees clockwise from down).
void Bubble(Painter& painter, Vec2 center, float radius, Color border, std::string_view picture, float angle = 0);
/// White, with a border in the wish's colour.
void WishCard(Painter& painter, Area area, Color border);
/// A face before the sky, in a circle with a rim.
void Portrait(Painter& painter, Vec2 center, float radius, std::string_view face, Color rim);
/// Paw prints in rows, every other one half a step further; `shift` is how many steps they have gone to the left.
void Prints(Painter& painter, Area area, float shift, Color color);
/// A thumbstick, with its knob at that place.
void Stick(Painter& painter, Vec2 center, Vec2 at, bool isHeld, std::string_view sign);

}  // namespace parts
