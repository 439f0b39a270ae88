#pragma once

#include <QByteArray>
#include <QDate>
#include <QMap>
#include <QRect>
#include <QString>
#include <QStringList>
#include <QVariant>

#include <memory>
#include <vector>

namespace sample {

class Archive;

// Component name and version, as they stand at the top of a model file.
using Versions = QMap<QString, int>;

// The versions that the writer gives a file when nobody asks for others.
Versions newestVersions();

constexpr int argb(int red, int green, int blue, int alpha = 255)
{
    return int(unsigned(alpha) << 24 | unsigned(red) << 16 | unsigned(green) << 8 | unsigned(blue));
}

struct Font
{
    QString name = QStringLiteral("굴림체");
    float size = 16; // pixels of 1/96 inch, in files with "__TDoc" below 501 points
    int style = 0;
};

// A colour rule for the rows of a list.
struct BrowseCondition
{
    QString condition;
    int color = argb(0, 0, 0);
    int cellColor = argb(255, 255, 255);
    Font font;
};

struct TabPage
{
    QString name;
    QString fieldInfo;
    int foreColor = argb(0, 0, 0);
    int backColor = argb(255, 255, 255);
    Font font;
};

// What a file stores with a class number in front. A second mention of the same object points back to the first.
class Object
{
public:
    virtual ~Object() = default;
    virtual int classId() const = 0;
    virtual void write(Archive &archive) const = 0;
};

using ObjectPtr = std::shared_ptr<const Object>;

// Writes the values of a model file one after the other, little end first.
class Archive
{
public:
    explicit Archive(const Versions &versions = newestVersions());

    int version(const QString &component) const; // -1 when the file doesn't name the component

    Archive &boolean(bool value);
    Archive &int8(int value);
    Archive &int16(int value);
    Archive &int32(int value);
    Archive &int64(qint64 value);
    Archive &float32(float value);
    Archive &float64(double value);
    Archive &text(const QString &value);     // length in 16 bits; at most 32,767 bytes
    Archive &longText(const QString &value); // length in 32 bits
    Archive &data(const QByteArray &value);
    Archive &image(const QByteArray &value); // a null array: no image
    Archive &font(const Font &value);
    Archive &date(QDate value);
    Archive &rectangle(const QRect &value); // left, top, right and bottom in 16 bits each
    Archive &raw(const QByteArray &bytes);

    // A value with its type byte. Takes bool, int, qint64, float, double, QString, QDate, QByteArray (an image), QRect,
    // Font, BrowseCondition and TabPage.
    Archive &value(const QVariant &value);
    Archive &values(const QVariantList &list);
    Archive &texts(const QStringList &list);

    Archive &object(const ObjectPtr &object); // null: an absent object
    Archive &objectValue(const QVariant &value);
    template <class List> Archive &objects(const List &list)
    {
        int32(int(list.size()));
        for (const auto &element : list)
            object(element);
        return *this;
    }

    QByteArray body() const { return m_bytes; }
    QByteArray file() const; // the version map and the body

private:
    template <class Number> Archive &number(Number value);
    QByteArray encoded(const QString &text) const;

    Versions m_versions;
    QByteArray m_bytes;
    std::vector<ObjectPtr> m_written; // object i has the tag -1 - i
};

// An array of objects that is itself an object.
class ObjectList : public Object
{
public:
    ObjectList() = default;
    explicit ObjectList(std::vector<ObjectPtr> list) : elements(std::move(list)) {}
    int classId() const override { return 1; }
    void write(Archive &archive) const override { archive.objects(elements); }

    std::vector<ObjectPtr> elements;
};

// An array of texts that is itself an object.
class TextList : public Object
{
public:
    explicit TextList(const QStringList &list = {}) : elements(list) {}
    int classId() const override { return 3; }
    void write(Archive &archive) const override { archive.texts(elements); }

    QStringList elements;
};

// A map from numbers to objects that is itself an object.
class ObjectMap : public Object
{
public:
    int classId() const override { return 15; }
    void write(Archive &archive) const override;

    QMap<int, ObjectPtr> elements;
};

} // namespace sample

Q_DECLARE_METATYPE(sample::Font)
Q_DECLARE_METATYPE(sample::BrowseCondition)
Q_DECLARE_METATYPE(sample::TabPage)
