#include "Row.h"

#include "platform/core/Clock.h"
#include "platform/drawing/Drawing.h"
#include "support/Bench.h"

#include <QApplication>
#include <QPainter>
#include <QWidget>

using plat::Bench;
using plat::Clock;
using plat::Key;
using plat::Screen;
using plat::View;

namespace {

// A field that paints itself: a frame, a ground and lines of text.
class Field : public View
{
public:
    Field(const QRectF &frame, int lines) : View(frame), m_nLines(lines) {}
    void paint(QPainter &painter) override
    {
        painter.setPen(Qt::gray);
        painter.setBrush(QColor(240, 245, 250));
        painter.drawRoundedRect(bounds().adjusted(0.5, 0.5, -0.5, -0.5), 4, 4);
        painter.setPen(Qt::black);
        painter.setFont(plat::systemFont(11));
        for (int line = 0; line < m_nLines; ++line)
            plat::drawText(painter, {4, line * 14.0, bounds().width() - 8, 16}, "고객 이름 Name", Qt::AlignLeft);
    }

private:
    int m_nLines;
};

// The real window over an empty screen, and a form with many fields.
class Form
{
public:
    Form(int columns, int rows, int lines)
    {
        Screen::open();
        const QSizeF size = m_bench.screen().bounds().size();
        for (QWidget *window : QApplication::topLevelWidgets())
            window->resize(size.toSize());
        QApplication::processEvents(); // from now on the window is painted
        const double width = size.width() / columns, height = size.height() / rows;
        for (int row = 0; row < rows; ++row)
            for (int column = 0; column < columns; ++column)
                m_fields.push_back(m_bench.screen().add<Field>(
                    QRectF(column * width + 1, row * height + 1, width - 2, height - 2), lines));
        Clock::step(0);
    }
    const std::vector<View *> &fields() const { return m_fields; }
    View &screen() { return m_bench.screen(); }

private:
    Bench m_bench;
    std::vector<View *> m_fields;
};

double wholeForm()
{
    Form form(5, 60, 1);
    return milliseconds([&] {
        for (View *field : form.fields())
            field->redraw();
        Clock::step(0);
    });
}

double oneField()
{
    Form form(5, 60, 1);
    return milliseconds([&] {
        form.fields()[150]->redraw();
        Clock::step(0);
    });
}

double turningFields()
{
    Form form(5, 10, 5);
    for (View *field : form.fields()) {
        field->animate("turn", {.key = Key::TurnZ, .from = 0, .to = 6.28, .duration = 3, .count = 0});
        field->animate("fade", {.key = Key::Alpha, .from = 0.2, .to = 1, .duration = 2, .count = 0, .reverses = true});
    }
    return milliseconds([] { Clock::step(1 / 60.); });
}

double thousandTaps()
{
    Form form(5, 60, 1);
    return milliseconds([&] {
        for (int i = 0; i < 1000; ++i)
            form.screen().hit({i % 390 + 0.5, i % 844 + 0.5});
    });
}

} // namespace

static const Row s_rows[] = {
    {"A form of 300 fields is painted whole", 25, wholeForm},
    {"One changed field of 300 is painted", 1, oneField},
    {"A frame of 50 fields that turn and fade", 16, turningFields},
    {"1,000 taps are found among 300 fields", 100, thousandTaps},
};
