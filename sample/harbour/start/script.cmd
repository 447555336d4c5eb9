// The commands of level scripts, with what they take
commands
{
    Wait(number)
    End()
    HealthHudShow(number)
    Subtitle(text)
    BindingSwitch(event, number)

    ObjectSwitch(object, number)
    ObjectSound(object, number)
    ObjectAttachTo(object, object, text)
    PlaceAtNode(object, object, text)
    ObjectHandOver(object, object)
    FramePlace(text, number, number, number, number, number, number)
    MotionSetOffset(text, number, number, number, number)
    MotionSetTurn(text, number, number, number, number)
    MotionRemove(text)
    SubframeShow(object, text, number)

    ModelLoad(object, text)
    AnimationNamedPlay1(object, text, number, number)
    AnimationNamedPlay2(object, text, number, number)
    AnimationWait(object)

    ShadowAdd(object, object, text)
    SpellsGiveStarting()
    HeroHold()
    HeroResume()
    FollowCameraPlace()
    CameraShotAdd(path, object, number)
    CameraShotsWait()
    CameraShotsEnd()
    FadeIn(number)
    FadeOut(number)
    LevelChange(text)
}
