#pragma once

#include <QElapsedTimer>
#include <QString>

// Logs how long the present block takes: one line at its begin and one at its end.
class SpeedLog
{
public:
    explicit SpeedLog(const QString &label);
    ~SpeedLog();
    Q_DISABLE_COPY(SpeedLog)

private:
    QString m_strLabel;
    QElapsedTimer m_timer;
};
