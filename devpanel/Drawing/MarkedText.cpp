#include "devpanel/Drawing/MarkedText.h"

#include <imgui/imgui.h>

#include <cstdlib>
#include <string_view>
#include <vector>

namespace Probeway::DevPanel {

static ImU32 ColorOfMark(std::string_view value) {
    if (value == "orange") return IM_COL32(255, 165, 0, 255);
    if (!value.starts_with('#')) return ImGui::GetColorU32(ImGuiCol_Text);
    const unsigned long hex = std::strtoul(std::string(value.substr(1, 6)).c_str(), nullptr, 16);
    return IM_COL32(hex >> 16 & 255, hex >> 8 & 255, hex & 255, 255);
}

void MarkedText(const std::string& text) {
    constexpr std::string_view COLOR = "<color=", COLOR_END = "</color>";
    std::vector<ImU32> colors = {ImGui::GetColorU32(ImGuiCol_Text)};
    std::string_view rest = text;
    bool isLineBegun = false;
    const auto show = [&](std::string_view piece) {
        if (piece.empty()) return;
        if (isLineBegun) ImGui::SameLine(0, 0);
        ImGui::PushStyleColor(ImGuiCol_Text, colors.back());
        ImGui::TextUnformatted(piece.data(), piece.data() + piece.size());
        ImGui::PopStyleColor();
        isLineBegun = true;
    };
    ImGui::PushStyleVar(ImGuiStyleVar_ItemSpacing, ImVec2(ImGui::GetStyle().ItemSpacing.x, ImGui::GetFontSize() * 0.15f));
    while (!rest.empty()) {
        const size_t end = rest.find_first_of("<\n");
        show(rest.substr(0, end));
        if (end == rest.npos) break;
        rest.remove_prefix(end);
        if (rest.front() == '\n') {
            if (!isLineBegun) ImGui::TextUnformatted("");
            isLineBegun = false;
            rest.remove_prefix(1);
            continue;
        }
        const size_t close = rest.find('>');
        const std::string_view mark = rest.substr(0, close == rest.npos ? 1 : close + 1);
        if (mark.starts_with(COLOR))
            colors.push_back(ColorOfMark(mark.substr(COLOR.size(), mark.size() - COLOR.size() - 1)));
        else if (mark == COLOR_END && colors.size() > 1)
            colors.pop_back();
        else if (mark != "<b>" && mark != "</b>")
            show(mark);
        rest.remove_prefix(mark.size());
    }
    ImGui::PopStyleVar();
}

}  // namespace Probeway::DevPanel
