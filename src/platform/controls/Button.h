#pragma once

#include "platform/drawing/Picture.h"
#include "platform/view/View.h"

#include <QMap>

namespace plat {

class ImageView;
class Label;

// A title and an icon side by side, which can be tapped.
class Button : public View
{
public:
    enum Look { Normal = 0, Highlighted = 1, Disabled = 2, Selected = 4 }; // a missing look falls back to Normal
    explicit Button(const QRectF &frame = {}, const QString &title = {});
    std::function<void(Button &)> onTap, onPress; // lifted inside; touched
    void setTitle(const QString &title, int look = Normal);
    QString title() const; // of the present look
    void setTitleColour(const QColor &colour, int look = Normal);
    void setIcon(const Picture &icon, int look = Normal);
    void setBack(const Picture &back, int look = Normal);
    void setSelected(bool on);
    bool isSelected() const { return m_nLook & Selected; }
    void setEnabled(bool on);
    bool isEnabled() const { return !(m_nLook & Disabled); }
    void setAlign(Qt::Alignment align);                            // of title and icon together
    void setInsets(const QMarginsF &title, const QMarginsF &icon); // may be negative
    void setIconLast(bool on);
    Label &label() { return *m_pLabel; } // font, lines, readable height

    void layout() override;
    void refresh(const QRectF &part) override;
    void paint(QPainter &painter) override;
    void touchBegan(const Fingers &fingers) override;
    void touchMoved(const Fingers &fingers) override;
    void touchEnded(const Fingers &fingers) override;
    void touchCancelled(const Fingers &fingers) override;

private:
    void setLook(int look, bool on);
    void showLook();
    void placeLater();

    QMap<int, QString> m_titles;
    QMap<int, QColor> m_colours;
    QMap<int, Picture> m_icons, m_backs;
    int m_nLook = Normal;
    Qt::Alignment m_align = Qt::AlignCenter;
    QMarginsF m_titleInsets, m_iconInsets;
    bool m_bIconLast = false;
    bool m_bPlaced = false; // title and icon, as they are now
    ImageView *m_pIcon;     // belongs to this view, as the label does
    Label *m_pLabel;
};

} // namespace plat
