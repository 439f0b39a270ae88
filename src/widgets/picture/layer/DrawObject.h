#pragma once

#include <QColor>
#include <QFont>
#include <QPen>
#include <QPointF>

#include <memory>
#include <vector>

class LayerBlob;
class QPainter;

// The tag of an object in the blob, and the tool that makes it.
enum class DrawType {
    None = 0,
    Select = 1,
    Number = 4,
    Line = 5,
    FreeLine = 6,
    Rect = 7,
    Circle = 8,
    Text = 9,
    Image = 11,
    ImageText = 12
};

// One shape of a drawing layer. It keeps its geometry in content points at the zoom `initialScale`; touches come in
// content points at the present zoom `scale`.
class DrawObject
{
public:
    // What a drag changes on a selected object.
    enum Handle { NoHandle, Whole, Start, End, Left, Right, Top, Bottom, TopLeft, BottomLeft, TopRight, BottomRight };

    // Each part from 0 to 1.
    struct Rgb
    {
        static Rgb of(const QColor &colour) { return {colour.redF(), colour.greenF(), colour.blueF()}; }
        QColor toColor() const;
        float red = 0, green = 0, blue = 0;
    };

    static std::unique_ptr<DrawObject> make(DrawType type); // null for a type without shape
    virtual ~DrawObject() = default;

    virtual void draw(QPainter &painter) const = 0; // without the handles
    void drawHandles(QPainter &painter) const;
    virtual bool isTouches(QPointF at) const = 0;
    Handle checkEditMode(QPointF at) const;

    // The touches shape a new object, and move or resize a selected one.
    virtual void touchBegan(QPointF at);
    virtual void touchMove(QPointF at) { touchEnd(at); }
    virtual void touchEnd(QPointF at) = 0;

    virtual void getData(LayerBlob &blob) const;
    virtual void setData(LayerBlob &blob);

    DrawType drawType = DrawType::None;
    QPointF point;        // where a line begins
    double lineWidth = 0; // at zoom 1; scales texts too
    Rgb lineColor;
    float initialScale = 0;
    int groupIndex = 0;     // 0: in no group
    bool editEnable = true; // a tap can select it

    // Not stored
    bool saveEnable = true;
    bool edit = false; // selected
    bool hidden = false;
    float scale = 0;
    QPointF contentOffsetPoint;

protected:
    struct Grip
    {
        Handle handle;
        QPointF at;
    };

    static constexpr double kReach = 7; // of a finger, in the object's units

    virtual QList<Grip> grips() const = 0; // in the order in which a touch tries them

    QPointF toObject(QPointF content) const { return content * (double(initialScale) / scale); }
    QPointF toScreen(QPointF own) const;
    QPointF dragTo(QPointF at); // the way since the last touch, in the object's units
    QPen pen() const;
    QFont font(int size) const;

    // Stored numbers may be anything; the painter only gets those that a painter can work with.
    static QPointF paintable(QPointF point);

    Handle m_editMode = NoHandle;

private:
    QPointF m_beginPoint;
};

using DrawObjects = std::vector<std::unique_ptr<DrawObject>>;
