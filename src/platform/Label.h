#pragma once

#include "platform/View.h"

#include <QFont>

#include <memory>

class QTextDocument;

namespace plat {

// Takes no touches until switched on.
class Label : public View
{
public:
    explicit Label(const QRectF &frame = {}, const QString &text = {});
    void setText(const QString &text);
    QString text() const;
    void setStyled(std::unique_ptr<QTextDocument> text);
    void setFont(const QFont &font);
    void setColour(const QColor &colour);
    void setAlign(Qt::Alignment align);
    void setLines(int most); // 0: any number
    void fit();              // takes the size of its text
};

} // namespace plat
