#include "game/Look/CardPiece.h"

#include <algorithm>
#include <cctype>

Piece CardIcon(const Node& form, Area area) {
    Piece icon("icon");
    icon.At(area).With("Image", {{"picture", form["icon"].AsString()}, {"isTouchTarget", false}});
    return icon;
}

Piece CardPiece(const WindowFile& window, const Node& form, Vec2 size, float iconShare) {
    const std::string element = form["name"].AsString();
    const bool isTitleFilled = form["title"].IsList();  // [text, name]: by code
    const std::string title = isTitleFilled ? form["title"][0].AsString() : form["title"].AsString();
    const bool hasTitle = isTitleFilled || !title.empty();
    std::string state = form["state"].AsString("own");
    state[0] = char(std::toupper(state[0]));
    Piece card(element);
    card.Hang(Vec2(0), Vec2(0), size)
        .With("Card", {{"state", state}, {"label", form["label"].AsString()}, {"isNew", form["new"].AsBool()}});
    const bool hasButton = state == "Buy" || state == "Ad" || state == "Ticket" || state == "Coin" || state == "Get";
    const float height = state == "Get" ? 50 : 40;  // of the button; it is larger when the thing is free
    const float icon = std::min(size.x, size.y) * iconShare;
    const float iconY = !hasTitle || !hasButton ? std::max(size.y * 0.40f, icon / 2 + 6) : size.y * 0.41f;
    card.Add(CardIcon(form, Area::Around({size.x / 2, iconY}, icon, icon)));
    if (hasTitle) {
        Piece text(isTitleFilled ? WindowFile::NameIn(form["title"]) : "title");
        text.At({8, size.y - (hasButton ? height + 43 : 41.0f), size.x - 16, 28})
            .With("Label", {{"text", title}, {"size", 18}, {"smallestSize", 12}, {"isOneLine", true}});
        window.Translate(text, element, title);
        card.Add(text);
    }
    card.Add(Piece("label")
                 .At({8, size.y - 44, size.x - 16, 28})
                 .With("Label", {{"size", 18}, {"smallestSize", 12}, {"isOneLine", true}}));
    card.Add(Piece("button").At({14, size.y - height - 12, size.x - 28, height}).With("Button"));
    return card;
}
