/*
 * Draws the log console with ImGui, anew in every frame. A hidden log window leaves just the
 * counters of messages; a visible one gets a row of buttons, the list, suggestions, a command
 * field and a search field, from top to bottom, with the search moved up beside the buttons if
 * there is room. Presses of buttons are handed to `PanelContext::Later` as lambdas, while the
 * selected row, the search and the snapping also change directly during drawing. `selectedRow` is
 * a position in the filtered list, with -1 for none, so the filter, collapse and search code here
 * resets it before the rows change.
 */
#include "devpanel/Drawing/DrawConsole.h"

#include <imgui/imgui.h>
#include <imgui/imgui_stdlib.h>

#include "devpanel/Drawing/MarkedText.h"
#include "devpanel/Drawing/PanelContext.h"
#include "devpanel/Logs/LogsWidget.h"

namespace Probeway::DevPanel {

namespace {

constexpr ImU32 CHOSEN = IM_COL32(77, 115, 153, 255), NOT_CHOSEN = IM_COL32(60, 56, 62, 255);

float ConsoleUnits(float units) { return units * PanelContext::Get().unit; }

// Kinds other than Info and Warning fall through to red.
ImU32 ColorOfKind(LogList::Filter kind) {
    return kind == LogList::Info      ? IM_COL32(235, 235, 235, 255)
           : kind == LogList::Warning ? IM_COL32(255, 215, 70, 255)
                                      : IM_COL32(255, 110, 100, 255);
}

/// Draws a button. True when it was pressed.
bool ConsoleButton(const std::string& caption, bool isChosen, ImU32 letters = IM_COL32_WHITE) {
    // Two colours are pushed, so two must be popped below. The width 0 lets ImGui fit the button
    // to its caption.
    ImGui::PushStyleColor(ImGuiCol_Button, isChosen ? CHOSEN : NOT_CHOSEN);
    ImGui::PushStyleColor(ImGuiCol_Text, letters);
    const bool isPressed = ImGui::Button(caption.c_str(), {0, ConsoleUnits(48)});
    ImGui::PopStyleColor(2);
    return isPressed;
}

// With `areFilters` a press switches that kind on or off in the list; without it, a press opens
// the log window.
void DrawCounts(LogsWidget& widget, bool areFilters) {
    for (const LogList::Filter kind : {LogList::Info, LogList::Warning, LogList::Error}) {
        const char* name = kind == LogList::Info ? "Info " : kind == LogList::Warning ? "Warning " : "Error ";
        // Continues the current line, so the caller must have drawn an item before: the Collapse
        // button, or the empty `Dummy` of a hidden console.
        ImGui::SameLine();
        // `LogFilter()` is a mask of bits, one for each kind. Without `areFilters` no button looks
        // chosen.
        if (ConsoleButton(name + std::to_string(widget.logs.Received(kind)),
                          areFilters && (widget.logs.LogFilter() & kind), ColorOfKind(kind)))
            PanelContext::Get().Later(&widget, [&widget, kind, areFilters] {
                widget.selectedRow = -1;
                areFilters ? widget.logs.ToggleFilter(kind) : widget.ShowLogWindow();
            });
    }
}

void DrawSearch(LogsWidget& widget) {
    ImGui::SetNextItemWidth(-1);
    const bool isChanged = ImGui::InputTextWithHint("##search", "Search", &widget.searchbar);
    // Asks about the last item, so it must directly follow the field.
    if (ImGui::IsItemActive()) PanelContext::Get().Writes();
    if (!isChanged) return;
    // Another search gives the rows other numbers, and the old selection would then point at
    // another message.
    widget.selectedRow = -1;
    widget.logs.Search(widget.searchbar);
}

void DrawButtons(LogsWidget& widget, bool isSearchOnTop) {
    PanelContext& panel = PanelContext::Get();
    if (ConsoleButton("Hide", false)) panel.Later(&widget, [&widget] { widget.HideLogWindow(); });
    ImGui::SameLine();
    if (ConsoleButton("Clear", false)) panel.Later(&widget, [&widget] { widget.ClearLogs(); });
    ImGui::SameLine();
    if (ConsoleButton("Collapse", widget.logs.IsCollapseOn()))
        panel.Later(&widget, [&widget] {
            // Collapsing renumbers the rows, so the selection goes. The new state is worked out
            // when the lambda runs, from the state at that time.
            widget.selectedRow = -1;
            widget.SetSnapToBottom(true);
            widget.logs.SetCollapse(!widget.logs.IsCollapseOn());
        });
    DrawCounts(widget, true);
    if (!isSearchOnTop) return;
    ImGui::SameLine();
    DrawSearch(widget);
}

// ---- rows ----

std::string_view FirstLineOf(const std::string& text) {
    // Without a line break `find` gives the largest `size_t`, and the limit of 400 bytes applies.
    // "abc\ndef" gives 3 and so "abc". The result points into `text` and must not outlive it.
    return std::string_view(text).substr(0, std::min(text.find('\n'), size_t(400)));
}

void DrawRow(LogsWidget& widget, int row) {
    const LogList::Entry& entry = widget.logs.Row(row);
    // The selectables share the label "##row", so the row number has to tell them apart.
    ImGui::PushID(row);
    // Taken before the selectable moves the cursor. The mark, text and counter are painted over
    // the selectable from this corner.
    const ImVec2 at = ImGui::GetCursorScreenPos();
    const bool isOpen = row == widget.selectedRow;
    // A click on the open row closes it. `DrawList` has already read the selection, so the text
    // unfolds in the next frame.
    if (ImGui::Selectable("##row", isOpen, 0, {0, ConsoleUnits(30)})) widget.selectedRow = isOpen ? -1 : row;
    ImDrawList& list = *ImGui::GetWindowDrawList();
    const ImU32 color = ColorOfKind(LogList::KindOf(entry.record));
    // The top of the text, centred in the row: with a unit of 1 and letters 16 high it is (30 -
    // 16) / 2 = 7 below the row's top.
    const float letters = ImGui::GetFontSize(), middle = at.y + (ConsoleUnits(30) - letters) / 2;
    list.AddRectFilled({at.x, at.y + ConsoleUnits(4)}, {at.x + ConsoleUnits(5), at.y + ConsoleUnits(26)}, color);
    const std::string_view line = FirstLineOf(entry.record.text);
    // The end is passed too, because the view is not closed by a zero where the first line ends.
    list.AddText({at.x + ConsoleUnits(14), middle}, color, line.data(), line.data() + line.size());
    if (widget.logs.IsCollapseOn() && entry.count > 1) {
        const std::string count = std::to_string(entry.count);
        const float width = ImGui::CalcTextSize(count.c_str()).x, right = at.x + ImGui::GetContentRegionAvail().x;
        // The box is 20 units wider than the number, which leaves 10 on either side of it.
        list.AddRectFilled({right - width - ConsoleUnits(20), at.y + ConsoleUnits(2)}, {right, at.y + ConsoleUnits(28)},
                           CHOSEN, ConsoleUnits(8));
        list.AddText({right - width - ConsoleUnits(10), middle}, IM_COL32_WHITE, count.c_str());
    }
    ImGui::PopID();
}

// Draws the rows from `first` up to but without `last`, skipping those out of sight. The clipper
// counts from 0, so with `first` 5 its item 0 is row 5. It relies on rows of exactly 30 units with
// no gaps, which is why `DrawList` sets the item spacing to zero.
void DrawRows(LogsWidget& widget, int first, int last) {
    ImGuiListClipper clipper;
    clipper.Begin(last - first, ConsoleUnits(30));
    while (clipper.Step())
        for (int i = clipper.DisplayStart; i < clipper.DisplayEnd; ++i) DrawRow(widget, first + i);
}

void DrawOpenRow(LogsWidget& widget, const LogRecord& record) {
    ImGui::PushTextWrapPos(0);
    ImGui::Indent(ConsoleUnits(14));
    // Unformatted, so that a percent sign in a message is not taken for a format.
    ImGui::TextUnformatted(record.text.data(), record.text.data() + record.text.size());
    ImGui::PushStyleColor(ImGuiCol_Text, IM_COL32(190, 190, 200, 255));
    ImGui::TextUnformatted(record.stackTrace.data(), record.stackTrace.data() + record.stackTrace.size());
    ImGui::PopStyleColor();
    ImGui::Unindent(ConsoleUnits(14));
    ImGui::PopTextWrapPos();
    static int shownRow = -1;
    const bool isBelow = ImGui::GetCursorPosY() > ImGui::GetScrollY() + ImGui::GetWindowHeight();
    // Scrolls once after another row is opened, and just if its text ends below the visible part;
    // later frames leave the tester free to scroll. With scroll 300 and height 400, an end at 750
    // lies below 700 and is brought to the bottom. The exchange stands first so that the row is
    // remembered even when no scroll is needed.
    if (std::exchange(shownRow, widget.selectedRow) != widget.selectedRow && isBelow) ImGui::SetScrollHereY(1);
}

void FollowTheEnd(LogsWidget& widget) {
    // If the tester scrolls up to read, the list must not jump to the end.
    const bool isMoved = ImGui::IsWindowHovered() && (ImGui::GetIO().MouseWheel > 0 || ImGui::IsMouseDragging(0));
    // An open row also stops the following, or new messages would push it out of view.
    if (isMoved || widget.selectedRow >= 0) widget.SetSnapToBottom(false);
    if (widget.IsSnappedToBottom()) return ImGui::SetScrollHereY(1);
    // A list that fits without scrolling counts as being at its end, which also avoids a division
    // by zero.
    const float share = ImGui::GetScrollMaxY() > 0 ? ImGui::GetScrollY() / ImGui::GetScrollMaxY() : 1;
    if (share >= 0.9999f) return;
    const ImVec2 low = ImGui::GetWindowPos(), size = ImGui::GetWindowSize();
    // Placed from the window's corner and not from the rows, so the button stays put while they
    // scroll.
    ImGui::SetCursorScreenPos({low.x + size.x - ConsoleUnits(150), low.y + size.y - ConsoleUnits(60)});
    if (ConsoleButton("To the end", true))
        PanelContext::Get().Later(&widget, [&widget] { widget.selectedRow = -1, widget.SetSnapToBottom(true); });
}

void DrawList(LogsWidget& widget, float height) {
    ImGui::PushStyleColor(ImGuiCol_ChildBg, IM_COL32(40, 37, 42, 255));
    ImGui::BeginChild("rows", {0, height});
    ImGui::PushStyleVar(ImGuiStyleVar_ItemSpacing, ImVec2(0, 0));
    ImGui::PushFont(PanelContext::Get().monospaced);
    // The selection may lie past the end after the list has shrunk; it then counts as none.
    const int rows = widget.logs.RowCount(), open = widget.selectedRow < rows ? widget.selectedRow : -1;
    // The open text has its own height, which a clipper of equal rows cannot handle, so it stands
    // between two clipped runs. With 10 rows and row 3 open these are 0 to 3 and 4 to 9. With none
    // open, the first run is empty.
    DrawRows(widget, 0, open + 1);
    if (open >= 0) DrawOpenRow(widget, widget.logs.Row(open).record);
    DrawRows(widget, open + 1, rows);
    ImGui::PopFont();
    ImGui::PopStyleVar();
    PanelContext::Get().ScrollByFinger();
    FollowTheEnd(widget);
    ImGui::EndChild();
    ImGui::PopStyleColor();
}

// ---- commands ----

int caretOfCommand = 0;

int HearCommandField(ImGuiInputTextCallbackData* data) {
    LogsWidget& widget = *static_cast<LogsWidget*>(data->UserData);
    // Changes go through ImGui's own calls, which keep its buffer, length and cursor in step.
    const auto replace = [&](const std::string& line) {
        data->DeleteChars(0, data->BufTextLen);
        data->InsertChars(0, line.c_str());
    };
    if (data->EventFlag == ImGuiInputTextFlags_CallbackCompletion)
        replace(CommandLine::AutoComplete(std::string(data->Buf, size_t(data->BufTextLen))));
    if (data->EventFlag == ImGuiInputTextFlags_CallbackHistory) {
        const std::string* line =
            data->EventKey == ImGuiKey_UpArrow ? widget.commandLine.Older() : widget.commandLine.Newer();
        // Null leaves the typed text as it is.
        if (line) replace(*line);
    }
    // `CallbackAlways` brings this call in each frame while the field is active. `DrawConsole`
    // reads the caret in the next frame, before the field is drawn again.
    caretOfCommand = data->CursorPos;
    return 0;
}

void DrawCommandField(LogsWidget& widget) {
    static bool isToGoOn = false;  // keeps the field active after a command, so that the next one can be typed
    // The focus must be asked for before the field is drawn, and the exchange makes it a single
    // request.
    if (std::exchange(isToGoOn, false)) ImGui::SetKeyboardFocusHere();
    ImGui::SetNextItemWidth(-1);
    constexpr ImGuiInputTextFlags flags = ImGuiInputTextFlags_EnterReturnsTrue |
                                          ImGuiInputTextFlags_CallbackCompletion | ImGuiInputTextFlags_CallbackHistory |
                                          ImGuiInputTextFlags_CallbackAlways;
    const bool isDone = ImGui::InputTextWithHint("##command", "Command: the words of scripts; Tab completes",
                                                 &widget.commandLine.text, flags, HearCommandField, &widget);
    if (ImGui::IsItemActive()) PanelContext::Get().Writes();
    if (!isDone) return;
    // The line is copied into the lambda, because the field's text may be cleared right below.
    PanelContext::Get().Later(&widget, [&widget, line = widget.commandLine.text] { widget.Execute(line); });
    if (widget.clearCommandAfterExecution) widget.commandLine.text.clear();
    isToGoOn = true;
}

}  // namespace

void DrawConsole(LogsWidget& widget) {
    if (!widget.IsLogWindowVisible()) {
        ImGui::Dummy({0, 0});
        DrawCounts(widget, false);
        return;
    }
    const float row = ConsoleUnits(48) + ImGui::GetStyle().ItemSpacing.y;
    // Decides whether the search shares the line of the buttons or gets a line of its own at the
    // bottom.
    const bool isSearchOnTop =
        ImGui::GetContentRegionAvail().x >= ConsoleUnits(600 + LogsWidget::topSearchbarMinWidth / 3);
    const float height = std::max(ImGui::GetContentRegionAvail().y, ConsoleUnits(LogsWidget::minimumHeight / 3));
    DrawButtons(widget, isSearchOnTop);
    std::vector<std::string> suggestions;
    if (widget.showCommandSuggestions)
        suggestions = widget.commandLine.Suggestions(widget.commandLine.text, caretOfCommand);
    const size_t mostShown = 6;
    // Room for the suggestions is taken from the list: 10 suggestions reserve 6 lines, none
    // reserve nothing.
    const float help =
        float(std::min(suggestions.size(), mostShown)) * (ImGui::GetTextLineHeight() + ImGui::GetStyle().ItemSpacing.y);
    // The list gets what the other lines leave: buttons and command make 2, and a search at the
    // bottom makes 3. It keeps at least the height of one.
    DrawList(widget, std::max(height - row * (isSearchOnTop ? 2 : 3) - help - ImGui::GetStyle().ItemSpacing.y, row));
    for (size_t i = 0; i < std::min(suggestions.size(), mostShown); ++i) MarkedText(suggestions[i]);
    DrawCommandField(widget);
    if (!isSearchOnTop) DrawSearch(widget);
}

}  // namespace Probeway::DevPanel
