#pragma once

#include "platform/core/Calls.h"
#include "platform/screen/Alert.h"
#include "platform/view/View.h"

namespace plat {

class Button;
class Label;
class ScrollView;
class TextBox;

// An alert or a sheet on the screen: a card with its texts and buttons, and the shade around it.
class AlertView : public View
{
public:
    explicit AlertView(const Alert &alert);
    ~AlertView() override;
    const Alert &alert() const { return m_alert; }
    void appear();
    void answer(int button, const QString &text); // nothing happens when there is no such button
    void answerByKey(bool agrees);                // a question waits for a touch, unless the key says no
    static AlertView *top();

    void layout() override;
    void touchEnded(const Fingers &fingers) override;

private:
    View *addCard();
    void addButton(int index);
    void answerByTouch(int button);
    void moveWithKeyboard(double height);
    double layoutTexts(double width);
    double layoutButtons(double width);
    QPointF placeOf(QSizeF card, const QRectF &room) const;

    Alert m_alert;
    QPointer<View> m_pAnchor;
    bool m_bPopover;    // a sheet beside its anchor
    int m_nCancel = -1; // the button of a sheet that a touch beside it stands for
    bool m_bHasAppeared = false;
    bool m_bAnswered = false;
    double m_dKeyboard = 0;            // height of the keyboard area
    View *m_pCard;                     // this and the views below belong to this view
    View *m_pCancelCard = nullptr;     // a sheet's way out stands apart
    ScrollView *m_pTexts, *m_pButtons; // scroll when there is more than the screen can show
    Label *m_pTitle = nullptr, *m_pText = nullptr;
    TextBox *m_pField = nullptr;
    std::vector<Button *> m_buttons; // by their index
    std::vector<View *> m_lines;     // one above each button
    Calls m_calls;
};

} // namespace plat
