// Draws the panel: the tabs at the top, the page of the selected tab below them, and the overlays that stay on the
// screen while the panel is closed.
#include <imgui/imgui.h>

#include "devpanel/DevMenu.h"
#include "devpanel/DevMenuSettings.h"
#include "devpanel/Drawing/DrawWidget.h"
#include "devpanel/Drawing/PanelContext.h"
#include "devpanel/Drawing/PanelTouch.h"
#include "engine/platform/Window.h"
#include "engine/render/CameraView.h"
#include "engine/ui/DrawStage.h"
#include "engine/ui/Interface.h"

namespace Probeway::DevPanel {

namespace {

constexpr float TAB_WIDTH = 84, TAB_HEIGHT = 52;  // units of the interface
constexpr float EDGE_HEIGHT = 22;
// The share that the panel keeps when its lower edge is dragged up as far as it goes.
constexpr float LEAST_HEIGHT = 0.05f;  // of the screen
constexpr ImGuiWindowFlags FIXED = ImGuiWindowFlags_NoDecoration | ImGuiWindowFlags_NoMove |
                                   ImGuiWindowFlags_NoSavedSettings | ImGuiWindowFlags_NoBringToFrontOnFocus |
                                   ImGuiWindowFlags_NoNav;

ImVec4 ImOf(const Color& color) { return {color.r, color.g, color.b, color.a}; }

// Needs at least one section and a selected index within the list, because the title is looked up
// without a check.
void DrawTabs(DevMenu& menu) {
    PanelContext& panel = PanelContext::Get();
    const ImVec2 size(TAB_WIDTH * panel.unit, TAB_HEIGHT * panel.unit);
    ImDrawList& list = *ImGui::GetWindowDrawList();
    const ImVec2 low = ImGui::GetWindowPos();
    const float height = size.y + 2 * ImGui::GetStyle().WindowPadding.y;
    // The window's own clipping would cut off the bar at the padding. The bar is painted before
    // the buttons so that it lies under them.
    list.PushClipRectFullScreen();
    list.AddRectFilled(low, {low.x + ImGui::GetWindowWidth(), low.y + height},
                       ImGui::GetColorU32(ImOf(DevMenuSettings::Instance()->topPanelColor)));
    list.PopClipRect();
    for (int i = 0; i < int(menu.Sections().size()); ++i) {
        ImGui::PushID(i);
        const bool isOpen = i == menu.tabControl.SelectedIndex();
        ImGui::PushStyleColor(ImGuiCol_Button, isOpen ? ImVec4(0.30f, 0.45f, 0.60f, 1) : ImVec4(0, 0, 0, 0.2f));
        // `i` is copied, since the loop has moved on when the lambda runs. The title and page
        // below still use the index held by `tabControl`.
        if (ImGui::Button(menu.Sections()[size_t(i)]->icon.c_str(), size))
            panel.Later(&menu, [&menu, i] { menu.tabControl.Select(i); });
        ImGui::PopStyleColor();
        ImGui::PopID();
        ImGui::SameLine();
    }
    const std::string& title = menu.Sections()[size_t(menu.tabControl.SelectedIndex())]->name;
    const ImVec2 at = ImGui::GetCursorScreenPos();
    const float letters = ImGui::GetFontSize() * 1.3f;
    // Painted straight into the draw list, so the title does not move the cursor or take up room
    // between the tabs and the closing button.
    list.AddText(ImGui::GetFont(), letters, {at.x + letters / 2, at.y + (size.y - letters) / 2},
                 ImGui::GetColorU32(ImGuiCol_Text), title.c_str());
    // Counted from the window's left side, whatever the number of tabs: with width 1000, button 84
    // and padding 8 the button begins at 908.
    ImGui::SameLine(ImGui::GetWindowWidth() - size.x - ImGui::GetStyle().WindowPadding.x);
    if (ImGui::Button("\uf00d", size)) panel.Later(&menu, [&menu] { menu.SwitchMenuState(false); });
    // Starts the page below the painted bar, whose height includes the padding that the line of
    // buttons does not count.
    ImGui::SetCursorPosY(height + ImGui::GetStyle().ItemSpacing.y);
}

void DrawPage(DevMenu& menu) {
    // A copy of the pointer, which keeps the section alive while its widgets are drawn.
    const std::shared_ptr<Section> section = menu.Sections()[size_t(menu.tabControl.SelectedIndex())];
    // The negative height leaves 22 units at the bottom for the lower edge. The name serves as the
    // child's id, so pages with different names keep their own scroll positions.
    ImGui::BeginChild(section->name.c_str(), {0, -EDGE_HEIGHT * PanelContext::Get().unit});
    const ImVec2 low = ImGui::GetWindowPos(), size = ImGui::GetWindowSize();
    menu.pagePlace = {{low.x, low.y}, {low.x + size.x, low.y + size.y}};
    // A widget inside a group has another parent than the container; without this test it would be
    // drawn twice.
    for (const Ref<Widget>& widget : section->Widgets)  // groups draw their own widgets
        if (widget && widget->GetEntity().Parent() == section->Container) DrawWidget(*widget);
    PanelContext::Get().ScrollByFinger();
    ImGui::EndChild();
}

/// The lower edge, which the tester can drag up to see more of the game.
void DrawLowerEdge(DevMenu& menu) {
    const ImVec2 low = ImGui::GetCursorScreenPos();
    // ImGui does not accept an invisible button of zero size, hence the least height of 1.
    const float width = ImGui::GetContentRegionAvail().x, height = std::max(ImGui::GetContentRegionAvail().y, 1.0f);
    ImGui::InvisibleButton("edge", {width, height});
    const ImVec2 middle(low.x + width / 2, low.y + height / 2);
    const float half = 40 * PanelContext::Get().unit;
    ImGui::GetWindowDrawList()->AddLine({middle.x - half, middle.y}, {middle.x + half, middle.y},
                                        ImGui::GetColorU32(ImGuiCol_Text, 0.6f), height / 5);
    if (!ImGui::IsItemActive()) return;
    PanelContext::Get().HoldsDrag();
    // The edge is kept as the share of the screen below the panel: a pointer at 540 of 1080 gives
    // 0.5. The upper limit of 0.95 leaves the panel its least height, and a pointer below the
    // screen gives 0.
    menu.lowerEdge = std::clamp(1 - ImGui::GetMousePos().y / ScreenSize::Get().y, 0.0f, 1 - LEAST_HEIGHT);
}

void DrawMenu(DevMenu& menu) {
    const Vec2 screen = ScreenSize::Get();
    const Vec4 safe = Interface::SafeArea();
    // The safe area is used here as left, bottom, right and top in x, y, z and w. The larger
    // margin wins: with 40 safe and an edge of 0.3 on a screen 1000 high it is 300.
    const float bottom = std::max(safe.y, menu.lowerEdge * screen.y);
    ImGui::SetNextWindowPos({safe.x, safe.w});
    // A height of 0 would make ImGui choose the size itself.
    ImGui::SetNextWindowSize({screen.x - safe.x - safe.z, std::max(screen.y - safe.w - bottom, 1.0f)});
    ImGui::SetNextWindowBgAlpha(0);  // transparent, because `PanelTouch` behind it has the colour
    ImGui::Begin("panel", nullptr, FIXED);
    DrawTabs(menu);
    DrawPage(menu);
    DrawLowerEdge(menu);
    ImGui::End();
    // Comes after the drawing, so the background gets the edge as dragged in this same frame.
    if (const Ref<PanelTouch> background = menu.menuVisualRoot->GetInChildren<PanelTouch>())
        background->SetLowerEdge(menu.lowerEdge);
}

void DrawDeveloperPanel() {
    const Ref<DevMenu> menu = DevMenu::Current();
    if (!menu) return;
    const auto isSeen = [](const Ref<OverlayWidget>& overlay) { return overlay && overlay->IsActive(); };
    const std::vector<Ref<OverlayWidget>>& overlays = menu->OverlayWidgets();
    const bool isOpen = menu->IsOpen();
    static bool wasOpen = false;
    // Calls `Rest` once when the panel goes from open to closed. It must stand before the return
    // below, which would skip it in a frame without overlays.
    if (std::exchange(wasOpen, isOpen) && !isOpen) PanelContext::Get().Rest();
    // Without a window nobody sees the overlays; the open panel also answers to scripts.
    if (!isOpen && (!Window::Current() || std::none_of(overlays.begin(), overlays.end(), isSeen))) return;
    // The drawing stands between `BeginFrame` and `EndFrame`. The return above comes before the
    // pair, so neither is left without the other.
    PanelContext::Get().BeginFrame();
    if (isOpen) DrawMenu(*menu);
    for (const Ref<OverlayWidget>& overlay : overlays)
        if (isSeen(overlay)) DrawOverlay(*overlay);
    PanelContext::Get().EndFrame();
}

}  // namespace

// The function is local to this namespace block, and this registration is what gets it called in
// the draw stage. Its order number is ten above that of the interface.
STAGE_HOOK(Stage::Draw, DrawDeveloperPanel, DRAW_INTERFACE + 10)

}  // namespace Probeway::DevPanel
