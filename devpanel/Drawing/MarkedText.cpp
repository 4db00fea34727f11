#include "devpanel/Drawing/MarkedText.h"

#include <imgui/imgui.h>

#include <algorithm>
#include <cstdlib>
#include <string_view>
#include <vector>

namespace Probeway::DevPanel {

namespace {

ImU32 ColorOfMark(std::string_view value) {
    if (value == "orange") return IM_COL32(255, 165, 0, 255);
    if (!value.starts_with('#')) return ImGui::GetColorU32(ImGuiCol_Text);
    const unsigned long hex = std::strtoul(std::string(value.substr(1, 6)).c_str(), nullptr, 16);
    return IM_COL32(hex >> 16 & 255, hex >> 8 & 255, hex & 255, 255);
}

/// Calls show(piece, color) for each piece with one colour, and show("\n", ...) at the end of each line.
template <class Show> void EachPiece(std::string_view rest, const Show& show) {
    constexpr std::string_view COLOR = "<color=", COLOR_END = "</color>";
    std::vector<ImU32> colors = {ImGui::GetColorU32(ImGuiCol_Text)};
    while (!rest.empty()) {
        const size_t end = std::min(rest.find_first_of("<\n"), rest.size());
        if (end > 0) show(rest.substr(0, end), colors.back());
        rest.remove_prefix(end);
        if (rest.empty()) return;
        const size_t close = rest.front() == '\n' ? 0 : rest.find('>');
        const std::string_view mark = rest.substr(0, close == rest.npos ? 1 : close + 1);
        if (mark.starts_with(COLOR))
            colors.push_back(ColorOfMark(mark.substr(COLOR.size(), mark.size() - COLOR.size() - 1)));
        else if (mark == COLOR_END && colors.size() > 1)
            colors.pop_back();
        else if (mark != "<b>" && mark != "</b>")
            show(mark, colors.back());
        rest.remove_prefix(mark.size());
    }
}

}  // namespace

void MarkedText(const std::string& text) {
    ImGui::PushStyleVar(ImGuiStyleVar_ItemSpacing,
                        ImVec2(ImGui::GetStyle().ItemSpacing.x, ImGui::GetFontSize() * 0.15f));
    bool isLineBegun = false;
    EachPiece(text, [&](std::string_view piece, ImU32 color) {
        if (piece == "\n") {
            if (!isLineBegun) ImGui::TextUnformatted("");
            isLineBegun = false;
            return;
        }
        if (isLineBegun) ImGui::SameLine(0, 0);
        ImGui::PushStyleColor(ImGuiCol_Text, color);
        ImGui::TextUnformatted(piece.data(), piece.data() + piece.size());
        ImGui::PopStyleColor();
        isLineBegun = true;
    });
    ImGui::PopStyleVar();
}

float MarkedTextWidth(const std::string& text) {
    float longest = 0, line = 0;
    EachPiece(text, [&](std::string_view piece, ImU32) {
        line = piece == "\n" ? 0 : line + ImGui::CalcTextSize(piece.data(), piece.data() + piece.size()).x;
        longest = std::max(longest, line);
    });
    return longest;
}

void MarkedTextAt(ImDrawList& list, std::pair<float, float> place, float letters, const std::string& text) {
    ImVec2 at(place.first, place.second);
    EachPiece(text, [&](std::string_view piece, ImU32 color) {
        list.AddText(ImGui::GetFont(), letters, at, color, piece.data(), piece.data() + piece.size());
        at.x += ImGui::GetFont()->CalcTextSizeA(letters, 1e6f, 0, piece.data(), piece.data() + piece.size()).x;
    });
}

}  // namespace Probeway::DevPanel
