/*
 * Keeps a single shared measurement: starting stores the clock time and a tag, stopping logs the
 * tag with the time difference and resets the object.
 */
#include "book/SpeedBenchmark.h"

#include "foundation/io/VxLog.h"
#include "platform/core/Clock.h"

SpeedBenchmark &SpeedBenchmark::shared()
{
    static SpeedBenchmark benchmark;
    return benchmark;
}

void SpeedBenchmark::startWithTag(const QString &tag)
{
    // A running measurement must be logged first, before its tag and start time are overwritten.
    if (m_start)
        stop();
    m_strTag = tag;
    m_start = plat::Clock::now();
    VxLog::debug("#### Start Speed Benchmark ####");
    VxLog::debug("#### Order Tag : " + m_strTag);
    VxLog::debug("################################");
}

void SpeedBenchmark::stop()
{
    VxLog::debug("#### Stop Speed Benchmark ####");
    VxLog::debug("#### Order Tag : " + m_strTag);
    VxLog::debug(QString::asprintf("#### Check Time : %f", m_start ? *m_start - plat::Clock::now() : 0));
    VxLog::debug("#############################");
    *this = {};
}
