import { onMounted, onScopeDispose, ref } from 'vue'

/** Whether any of the element can be seen just now. */
export function useInSight(element: () => Element | null) {
  const inSight = ref(false)
  const observer = new IntersectionObserver(([entry]) => {
    inSight.value = entry?.isIntersecting ?? false
  })
  onMounted(() => {
    const observed = element()
    if (observed) observer.observe(observed)
  })
  onScopeDispose(() => observer.disconnect())
  return inSight
}
