#pragma once

#include "platform/view/View.h"
#include "widgets/picture/layer/DrawObject.h"

#include <span>

class CVarArrayX;

// The clear canvas over a photo. It owns the objects of the layer, and lets one finger draw, select and change them.
class ScanLayerDrawView : public plat::View
{
public:
    explicit ScanLayerDrawView(const QRectF &frame);

    std::function<void(bool)> setScrollable; // whether the form around may scroll
    std::function<void()> didLongPress;
    std::function<void(bool)> didSelectedImageTextObject;

    bool editMode() const { return m_bEditMode; }
    // By the user, since the drawing was last written or read
    bool isChanged() const { return m_bIsChanged && !(m_drawObjectArray.empty() && m_scanData.isEmpty()); }
    void setEditMode(bool on);
    void setDrawType(DrawType tool);
    void setText(const QString &text) { m_text = text; } // waits for the next touch of the text tool
    void setScale(float zoom) { m_scale = zoom; }
    void setContentOffsetPoint(QPointF offset) { m_contentOffsetPoint = offset; }

    // For new objects and the selected one
    QColor lineColor() const { return m_lineColor; }
    void changeLineColor(const QColor &colour);
    double lineWidth() const { return m_lineWidth; }
    void changeLineWidth(float width);

    void initialObject(); // ends the selection
    void deleteObject();  // the selected one, without its group
    void deleteAll();
    void rotateImageTextObject();

    const DrawObjects &drawObjectArray() const { return m_drawObjectArray; } // the lowest first
    DrawObjects exchangeObjects(DrawObjects objects);                        // answers those before
    QByteArray getObjectData();
    // The blob that was last written or read changes nothing. False: it is damaged, and the drawing stays.
    bool setObjectData(const QByteArray &blob, bool keep);
    void show(const QByteArray &blob); // a damaged one is an empty drawing. The marks stay while the blob is the same

    // For scripts
    void addDrawObject(const CVarArrayX &args);        // shows with the next redraw()
    void changeDrawObjectInfo(const CVarArrayX &args); // group, action, colour
    void setObjectHidden(bool hidden, int number);     // the section of the marker with that number
    void deleteLayerNumberDrawObject(int number);

    void drawObjects(QPainter &painter, float zoom, QPointF offset);

    void paint(QPainter &painter) override;
    void touchBegan(const plat::Fingers &fingers) override;
    void touchMoved(const plat::Fingers &fingers) override;
    void touchEnded(const plat::Fingers &fingers) override;
    void touchCancelled(const plat::Fingers &fingers) override;

private:
    QPointF contentPoint(const plat::Fingers &fingers) const;
    bool follows(const plat::Fingers &fingers);
    void endTouch();
    void beginObject(QPointF at);
    void finishObject(QPointF at);
    void select(QPointF at);
    DrawObject *selected() const { return m_selection.empty() ? nullptr : m_selection.front(); }
    DrawObject *selectedToChange();
    DrawObject *getObjectInPoint(QPointF at);
    int getLastLayerNumIndex() const;
    std::span<std::unique_ptr<DrawObject>> section(int number);
    void removeObjects(const std::function<bool(const DrawObject *)> &goes);

    DrawObjects m_drawObjectArray;
    std::unique_ptr<DrawObject> m_pNewObject; // while a finger draws it
    std::vector<DrawObject *> m_selection;    // the tapped object, then the rest of its group
    QByteArray m_scanData;

    DrawType m_type = DrawType::None;
    QColor m_lineColor = Qt::black;
    double m_lineWidth = 1;
    QString m_text;
    bool m_bEditMode = false;
    bool m_bIsChanged = false;
    bool m_bTouching = false; // one finger is down, and has been alone so far
    QPointF m_beganPoint;
    QPointF m_contentOffsetPoint;
    float m_scale = 0;
};
