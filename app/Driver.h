#pragma once

#include <QString>
#include <QStringList>

class CAtom;
class ModelViewController;

// Does with the program what a person would do, one step a line: README.md lists them. The clock stands still between
// steps.
class Driver
{
public:
    bool run(const QString &line); // false: the step could not be done; fault() says why
    const QString &fault() const { return m_strFault; }

private:
    void wait();
    void tap(const QStringList &words);
    void swipe(const QStringList &words, bool lifts);
    void type(const QString &name, const QString &text);
    void press(const QString &text, double seconds);
    void hold(const QString &what);
    void page(const QString &script);
    static void texts();
    void keys(QString text);
    void install(const QString &package);
    void network(const QString &kind);
    static void turn();
    static void away(double seconds);
    static void open(const QString &address);
    void value(const QString &name);
    static void alert();
    void answer(const QString &button);
    void shot(const QString &file);
    void close();

    void fail(const QString &fault) { m_strFault = fault; }
    ModelViewController *form();
    CAtom *widget(const QString &name);
    QPointF middleOf(const CAtom &widget);
    static void tapAt(QPointF point, double seconds);
    static void advance(double seconds);

    QString m_strFault;
};
