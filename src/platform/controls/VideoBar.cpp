#include "platform/controls/VideoBar.h"

#include "platform/controls/Button.h"
#include "platform/controls/Label.h"
#include "platform/controls/Slider.h"
#include "platform/drawing/Drawing.h"

#include <QPainter>

namespace plat {

namespace {

QImage playIcon()
{
    return drawn({20, 20}, [](QPainter &painter) {
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setPen(Qt::NoPen);
        painter.setBrush(Qt::white);
        painter.drawPolygon(QPolygonF{{4, 2}, {18, 10}, {4, 18}});
    });
}

QImage pauseIcon()
{
    return drawn({20, 20}, [](QPainter &painter) {
        painter.fillRect(QRectF(4, 2, 4, 16), Qt::white);
        painter.fillRect(QRectF(12, 2, 4, 16), Qt::white);
    });
}

QString timeText(double seconds)
{
    const int whole = int(seconds);
    const QString minutes = whole < 3600 ? QString::number(whole / 60)
                                         : QString("%1:%2").arg(whole / 3600).arg(whole / 60 % 60, 2, 10, QChar('0'));
    return QString("%1:%2").arg(minutes).arg(whole % 60, 2, 10, QChar('0'));
}

} // namespace

VideoBar::VideoBar()
    : m_pPlay(add<Button>()), m_pPassed(add<Label>()), m_pLength(add<Label>()), m_pSlider(add<Slider>())
{
    keepsTaps = true;
    setBackground(QColor(0, 0, 0, 130));
    m_pPlay->setIcon(playIcon());
    m_pPlay->setIcon(pauseIcon(), Button::Selected);
    m_pPlay->onTap = [this](Button &) { onPlay(); };
    for (Label *label : {m_pPassed, m_pLength}) {
        label->setFont(systemFont(12));
        label->setColour(Qt::white);
        label->setAlign(Qt::AlignCenter);
    }
    m_pSlider->setTints(Qt::white, QColor(255, 255, 255, 90), Qt::white);
    m_pSlider->onChange = [this](Slider &slider) { onSeek(slider.value()); };
}

void VideoBar::show(double position, double length, bool isPlaying)
{
    m_pPlay->setSelected(isPlaying);
    m_pPassed->setText(timeText(position));
    m_pLength->setText(timeText(length));
    m_pSlider->setRange(0, length);
    m_pSlider->setValue(position);
}

void VideoBar::layout()
{
    constexpr double button = 44, text = 44;
    const double width = bounds().width(), height = bounds().height();
    m_pPlay->setFrame({0, 0, button, height});
    m_pPassed->setFrame({button, 0, text, height});
    m_pLength->setFrame({width - text, 0, text, height});
    m_pSlider->setFrame({button + text, 0, std::max(0.0, width - button - 2 * text), height});
}

} // namespace plat
