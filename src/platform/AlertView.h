#pragma once

#include "platform/Alert.h"
#include "platform/Calls.h"
#include "platform/View.h"

namespace plat {

class Button;
class Label;
class ScrollView;
class TextBox;

// An alert or a sheet on the screen: the box with its texts and buttons, and the shade around it.
class AlertView : public View
{
public:
    explicit AlertView(const Alert &alert);
    ~AlertView() override;
    const Alert &alert() const { return m_alert; }
    void appear();
    bool answer(int button, const QString &text); // false: there is no such button
    static AlertView *top();

    void layout() override;
    void touchBegan(const Fingers &) override {}
    void touchMoved(const Fingers &) override {}
    void touchEnded(const Fingers &fingers) override;
    void touchCancelled(const Fingers &) override {}

private:
    bool isPopover() const;
    double layoutTexts(double width);
    double layoutButtons(double width, double top);
    QRectF boxFrame(QSizeF size) const;
    View *addLine();

    Alert m_alert;
    bool m_bAnswered = false;
    double m_dKeyboard = 0; // height of the keyboard area
    View *m_pBox;           // all of these belong to this view
    ScrollView *m_pContent; // scrolls when there is more than the screen can show
    Label *m_pTitle = nullptr, *m_pText = nullptr;
    TextBox *m_pField = nullptr;
    std::vector<Button *> m_buttons;
    std::vector<View *> m_lines; // one before each button
    Calls m_calls;
};

} // namespace plat
